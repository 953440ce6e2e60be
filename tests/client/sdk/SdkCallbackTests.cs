/*
 * Follows answers of the Java SDK, and messages sent to the agent's object, on their way to Lua.
 * The answers are given on the Java thread, wait there for a frame of the main thread, and then
 * call the script function that sits in the matching slot of TWSDKCallback. Script functions made
 * by note record what they hear, and the tests compare that record before and after the frames.
 */
using System.Linq;
using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Tests;

public class SdkCallbackTests
{
    /// <summary>
    /// Lua code that puts a recorder into every property of TWSDKCallback. The names come from
    /// reflection, so a new slot is included without a change here.
    /// </summary>
    static readonly string s_noteEverySlot =
        string.Concat(typeof(TWSDKCallback).GetProperties().Select(slot => $"TWSDKCallback.{slot.Name} = note '{slot.Name}' "));

    /// <summary>
    /// Heard is null where the slot has the method's name and gets its arguments unchanged. It is
    /// written out where that differs: null arrives as nil, and a share code becomes a number, with
    /// 0 for "line".
    /// </summary>
    static readonly (string Method, object?[] Arguments, string? Heard)[] s_answers =
    [
        ("onComplete", [], null), ("onInitSucceed", [], null), ("onInitFailed", ["why"], null),
        ("onLoginSucceed", ["u1", "t1"], null), ("onLoginSucceed", ["u2", "t2"], null),
        ("onLoginFailed", ["why"], null), ("onLoginCancelled", [], null),
        ("onLogoutSucceed", [], null), ("onLogoutFailed", [null], "onLogoutFailed(nil)"),
        ("onPaySucceed_Google", ["o1"], null), ("onPayFailed_Google", ["o2", "why"], null),
        ("onPayCancelled_Google", ["o3"], null), ("onPayUnkown_Google", ["o4", "why"], null),
        ("onPaySuccess_TW", ["o5"], null), ("onPayFail_TW", [], null), ("onPayCancel_TW", [], null),
        ("onShareSucceed", [false, "2"], "ShareCallback(false,2)"), ("onShareSucceed", [true, "line"], "ShareCallback(true,0)"),
    ];

    [Fact]
    public void Each_answer_waits_for_the_main_thread_and_reaches_the_slot_of_that_moment_in_order()
    {
        using var game = new SdkGame().Initialised();
        AnswerAll(game);
        // The slots are filled after the answers were given, so hearing them proves that a slot is
        // looked up at delivery.
        game.Eval(s_noteEverySlot);
        Assert.Equal("", game.Heard);
        game.Game.Step();
        var heard = s_answers.Select(answer => answer.Heard ?? $"{answer.Method}({string.Join(',', answer.Arguments)})");
        Assert.Equal(heard, game.Heard.Split(' '));
        Assert.Single(Regex.Matches(game.Log, "'line' is no number"));
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_answer_does_nothing_once_its_slot_is_cleared_or_its_scripts_are_gone(bool restart)
    {
        using var game = new SdkGame().Initialised();
        game.Eval(s_noteEverySlot);
        AnswerAll(game);
        // The other branch turns each "note 'x'" into "nil and 'x'", which Lua evaluates to nil,
        // and so clears the slots.
        if (restart) ScriptGame.Host.ReStart();
        else game.Eval(s_noteEverySlot.Replace("note", "nil and"));
        game.Game.Step(2);
        // After a restart the slot still holds the old function, so the silence does not come from
        // an empty slot.
        Assert.Equal(("", restart), (game.Heard, TWSDKCallback.ShareCallback is not null));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_login_that_ends_after_a_restart_is_not_told_to_the_new_scripts()
    {
        using var game = new SdkGame().Initialised();
        game.Eval("sdk:Login(note 'login')");
        ScriptGame.Host.ReStart();
        // The agent does take the token; what must not happen is the call of the old scripts'
        // function.
        game.Until(() => game.Agent.mToken is not null);
        game.Game.Step(2);
        Assert.Equal("", game.Heard);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// A login text is split at the line break into ID and token; without one, both are nil
    /// although the login counts as successful. Share code "2" arrives as 6 and "4" as 4, and a
    /// failed share gives 0 whatever its text.
    /// </summary>
    [Theory]
    [InlineData("DidLoginSucceed", "u7\nt7", "login(true,u7,t7)")]
    [InlineData("DidLoginSucceed", "u7", "login(true,nil,nil)")]
    [InlineData("DidLoginFailed", "why", "login(false,nil,why)")]
    [InlineData("DidLogoutSucceed", "", "relogin()")]
    [InlineData("DidPaySucceed", "o1", "onPaySuccess_TW(o1)")]
    [InlineData("DidShareSuccess", "2", "ShareCallback(true,6)")]
    [InlineData("DidShareSuccess", "4", "ShareCallback(true,4)")]
    [InlineData("DidShareSuccess", "line", "ShareCallback(true,0)")]
    [InlineData("DidShareOtherFailed", "4", "ShareCallback(false,0)")]
    [InlineData("DidWebviewClose", "x", "")]
    [InlineData("DidWebViewCallback", "x", "")]
    [InlineData("LogFromIOS", "x", "")]
    public void A_message_to_the_agents_object_is_logged_and_passed_on_in_the_next_frame(string message, string text, string heard)
    {
        using var game = new SdkGame().Initialised();
        // The onLoginSucceed slot is emptied again so that it adds no entry beside the one from
        // the function given to Login.
        game.Eval("sdk:Login(note 'login')" + s_noteEverySlot + "TWSDKCallback.onLoginSucceed = nil");
        game.Agent.Object.Send(message, text);
        Assert.Equal("", game.Heard);
        game.Game.Step(3);
        Assert.Equal(heard, game.Heard);
        // Only the first line of the text is looked for, because the second one of a login is the
        // token.
        Assert.Contains(message + text.Split('\n')[0], game.Log);
    }

    /// <summary>
    /// Returns when the last answer has been given. No frame runs meanwhile, so all of them are
    /// still waiting for the main thread.
    /// </summary>
    static void AnswerAll(SdkGame game) => SdkGame.OnJavaThread(() =>
    {
        foreach (var (method, arguments, _) in s_answers) game.Callback.Invoke(method, arguments);
    });
}
