/*
 * Checks BindingList, the tree of types that scripts may use, first as data and then through a
 * running script host. Below flattens the tree once into static arrays, from which the tests take
 * entries and scopes. The data tests look for missing types, wrong counts, duplicates and wrong
 * order. The script tests load a small chunk for each entry, before and after a restart, and run
 * lines of common script work.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Scripting;
using Xunit;

namespace Tests;

public class BindingListTests
{
    static readonly BindingLine[] s_lines = [.. Below(BindingList.Globals)];
    /// <summary>
    /// Static fields are set in the order of the text, so this one must stay below s_lines, which
    /// it reads.
    /// </summary>
    static readonly BindingEntry[] s_entries = [.. s_lines.OfType<BindingEntry>()];

    [Fact]
    public void Every_entry_names_a_public_type_of_its_scope()
    {
        // All faults are gathered and reported together. A missing type appears only in the first
        // query: its GetMember gives null, which doesn't match the empty list pattern.
        string[] faults =
        [
            .. from entry in s_entries where entry.Type is null select $"{entry.Path} doesn't exist (public, in that namespace)",
            .. from entry in s_entries
               from member in entry.LeftOut
               where entry.Type?.GetMember(member) is []
               select $"{entry.Path} has no public {member} to leave out",
        ];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void The_list_is_whole_and_in_order()
    {
        BindingScope[] scopes = [.. s_lines.OfType<BindingScope>()];
        // Groups come in the order in which their kinds first appear in the tree. Whoever adds or
        // removes an entry has to change the count here.
        Assert.Equal([(BindingKind.Type, 328), (BindingKind.Delegate, 80), (BindingKind.Preload, 14)],
            s_entries.CountBy(entry => entry.Kind).Select(count => (count.Key, count.Value)));
        // A path may be opened by more than one scope, so paths are counted once.
        Assert.Equal(54, scopes.DistinctBy(scope => scope.Path).Count());
        Assert.Distinct(s_entries.Select(entry => entry.Path));
        // Globals is the root and isn't among its own lines, so it is added by hand.
        foreach (var scope in scopes.Append(BindingList.Globals))
        {
            // Doubling the kinds keeps them even, so the 3 of a scope never ties with them: kind 1
            // becomes 2 and stands before the scopes, kind 2 becomes 4 and stands after. Equal
            // neighbours are allowed.
            int[] ranks = [.. scope.Lines.Select(line => line is BindingEntry entry ? 2 * (int)entry.Kind : 3)];
            Assert.True(ranks.SequenceEqual(ranks.Order()), $"'{scope.Path}' must list types, then delegates, then scopes");
        }
    }

    [Fact]
    public void A_script_reaches_every_entry_also_after_a_restart()
    {
        using var game = new ScriptGame().Start();
        // The second run shows that a restarted host offers the same things. Preloaded types must
        // be absent again, or the rawget check would fail.
        for (var run = 0; run < 2; run++)
        {
            foreach (var entry in s_entries)
            {
                // A type is returned as it is, and a delegate is made from a function and a table.
                // For a preloaded type, rawget looks without triggering the load, and then require
                // and the plain path must lead to the same value.
                var code = entry.Kind switch
                {
                    BindingKind.Type => $"return {entry.Path}",
                    BindingKind.Delegate => $"return {entry.Path}(function() end, {{}})",
                    _ => $"""
                        assert(not rawget(Engine, '{entry.Name.Split('.')[1]}'))
                        assert(require '{entry.Path}' == {entry.Path})
                        return {entry.Path}
                        """,
                };
                // The state is read from the host each time, since a restart comes between the
                // runs. The path serves as the chunk's name, so an error tells which entry failed.
                using var chunk = ScriptGame.Host.luaState!.Load(Encoding.UTF8.GetBytes(code), entry.Path);
                // A script's type arrives as a Type, but a delegate arrives as an instance, whose
                // own type is compared.
                Assert.Equal(entry.Type, entry.Kind == BindingKind.Delegate ? chunk.Invoke<object>()!.GetType() : chunk.Invoke<Type>());
            }
            ScriptGame.Host.ReStart();
        }
    }

    /// <summary>
    /// Dots in an argument's path become underscores, so a List of KZ.ServerConfig ends in
    /// List_KZ_ServerConfig. Built-in types such as int keep their short name, and so does Vector2.
    /// </summary>
    [Theory]
    [InlineData("Engine.Events.EventAction_Engine_Scenes_Scene_Engine_Scenes_SceneMode")]
    [InlineData("KZ.SingletonPtr_KZ_KZLuaSceneFinder")]
    [InlineData("System.Action_int_string")]
    [InlineData("System.Collections.Generic.List_KZ_ServerConfig")]
    [InlineData("System.Predicate_Engine_UI_Dropdown_Option")]
    [InlineData("Engine.Events.WiredEvent_Vector2")]
    public void A_generic_type_is_named_after_the_paths_of_its_arguments(string path) =>
        Assert.Contains(path, s_entries.Select(entry => entry.Path));

    /// <summary>
    /// Each line runs after a prefix that defines O, Label, an object o named 'a' and its label.
    /// Types are passed as plain arguments where C# would use a generic method, as in o:Add(Label).
    /// The parentheses around pcall keep its first result and drop the error text.
    /// </summary>
    [Theory]
    [InlineData("""
        return O.Copy(o).Name, O.Copy(label, o.Transform).Transform.Parent.Name,
          O.Copy(o, Vector3.One, Quaternion.Identity).Transform.Position.y
        """, "a, a, 1")]
    [InlineData("""
        local t = o.Transform
        return t:GetAll(Label).Length, t:GetAllBelow(Label, true)[0] == label, t:GetBelow(Label) == t:GetAbove(Label)
        """, "1, true, true")]
    [InlineData("return O.FindFirst(Label) == label, O.FindAll(Label).Length, O.FindFirst(Engine.Light)", "true, 1, nil")]
    [InlineData("return o.Scene.IsLoaded, Routine.Start(coroutine.yield).IsRunning", "true, true")]
    [InlineData("return Engine.Resources.LoadAsync('none', Engine.Sprite).Asset, Engine.AssetBundle.LoadFromFileAsync('none').Bundle",
        "nil, nil")]
    [InlineData("""
        local line = o:Add(KZ.KZMapLineRenderer)
        line:SetPositions({ Vector3.One })
        line:SetConfig(2, 1, 0.5)
        return line.lineRenderer
        """, "nil")]
    [InlineData("""
        local Layers = KZ.ExternalUtils
        Layers.AddTransferLayerPositionComponent(o)
        return o:GetAll(Engine.Component).Length, (pcall(Layers.EnableTransferLayerPositionComponent))
        """, "3, false")]
    [InlineData("local sdk = o:Add(TWSDKAgent) sdk.loginCallBack = print return sdk.loginCallBack ~= nil", "true")]
    public void Everyday_work_needs_no_generic_method_and_no_further_type(string line, string answer)
    {
        using var game = new ScriptGame().Start();
        Assert.Equal(answer,
            game.Eval($"local O, Label = Engine.SceneObject, Engine.UI.Label local o = O('a') local label = o:Add(Label) {line}"));
    }

    /// <summary>
    /// Depth first, with each scope before its own lines. The scope passed in isn't part of the
    /// result.
    /// </summary>
    static IEnumerable<BindingLine> Below(BindingScope scope) =>
        scope.Lines.SelectMany(line => line is BindingScope inner ? Below(inner).Prepend(line) : [line]);
}
