using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class TopBarTests
{
    /// <summary>
    /// The refresh function asserts that it gets the very table stored in
    /// SystemManager.currencyList, and reads it from index 0.
    /// </summary>
    const string Manager = """
        calls = {}
        SystemManager = {
          PushCurFundCurrencyListToStack = function() calls[#calls + 1] = 'push' end,
          PopFundCurrencyListStack = function() calls[#calls + 1] = 'pop' end,
          RefreshUICommonFundCurrency = function(list)
            assert(list == SystemManager.currencyList)
            calls[#calls + 1] = list[0] .. ' ' .. list[1]
          end,
        }
        """;

    /// <summary>
    /// A change of the scripts' SystemManager, the currencies of a screen, and the functions that are called when it opens and closes.
    /// </summary>
    [Theory]
    [InlineData("", new[] { 7, 3 }, "push, 7 3, pop")]
    [InlineData("", new int[0], "push, pop")]
    [InlineData("SystemManager.PushCurFundCurrencyListToStack = nil", new[] { 7, 3 }, "pop")]
    [InlineData("SystemManager.PushCurFundCurrencyListToStack = error", new[] { 7, 3 }, "pop")]
    [InlineData("SystemManager = nil", new[] { 7, 3 }, "")]
    public void A_screen_shows_its_currencies_while_it_exists(string change, int[] currencies, string calls)
    {
        using var scripts = new ScriptGame().Start($"{Manager}\n{change}");
        var template = new SceneObject("Screen");
        // Kept inactive until currencyKeys is set, so that the component finds its currencies when
        // it's activated.
        template.SetActive(false);
        template.Add<UITopBarContextKeeper>().currencyKeys = currencies;
        template.SetActive(true);
        SceneObject.DestroyNow(template);
        Assert.Equal(calls, scripts.Eval("return table.concat(calls, ', ')"));
    }
}
