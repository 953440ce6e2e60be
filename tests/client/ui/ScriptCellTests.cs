/*
 * Tests list cells whose behaviour is a Lua module, by running pieces of script against a real
 * list and reading back what the module recorded. ListOf builds a list around a cell prefab and
 * hands it to the scripts as the global "list"; Run then evaluates the pieces and steps the game
 * after each. The recorded calls live in the Lua table "calls", which a piece may empty so that
 * only later calls count. ListOf has to come before Run, because the pieces use that global.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class ScriptCellTests : IDisposable
{
    /// <summary>
    /// The module "Row" records its calls. The first call of the function that the global "failing" names raises an error.
    /// </summary>
    const string Modules = """
        calls = {}
        local Row = {}
        Row.__index = Row
        local function tell(call, detail)
          if call == failing then failing = nil error("on purpose") end
          calls[#calls + 1] = call .. (detail or "")
        end
        function Row:new() tell("new") last = setmetatable({}, self) return last end
        function Row:UpdateView() tell("UpdateView", ":" .. tostring(self.data) .. self.index) end
        for _, hook in ipairs { "OnInit", "ClearResource", "OnRecycle", "OnDestroy" } do Row[hook] = function() tell(hook) end end
        package.loaded.Row = Row
        package.loaded.Bare = { new = function() return { OnInit = "no function" } end }
        package.loaded.Unborn = { new = function() end }
        package.loaded.Empty = true
        """;

    /// <summary>
    /// xUnit makes a new instance of the class for each case, so each one starts with a fresh game
    /// and an empty "calls".
    /// </summary>
    readonly ScriptGame _game = new ScriptGame().Start(Modules);

    public void Dispose() => _game.Dispose();

    /// <summary>Pieces of script, with a frame at each "|", and the calls that they cause.</summary>
    [Theory]
    [InlineData("list:SetData{'a'}", "new OnInit UpdateView:a0")]
    [InlineData("list:SetData{'a'} | list:Refresh() list:Refresh()", "new OnInit UpdateView:a0 UpdateView:a0")]
    [InlineData("list:SetData{'a'} | calls = {} list:SetData{'b'}", "ClearResource OnRecycle UpdateView:b0")]
    [InlineData("list:SetData{'a'} | calls = {} list:SetData{}", "ClearResource OnRecycle")]
    [InlineData("list:SetData{'a'} | calls = {} list:PushData{} list:PushData{false}", "new OnInit UpdateView:false1")]
    [InlineData("list:SetData{'a'} | calls = {} list:Refresh() list:RefreshCell(0, nil)", "ClearResource OnRecycle")]
    [InlineData("list:SetData{'a'} | calls = {} Engine.SceneObject.Destroy(list.Object)", "ClearResource OnDestroy")]
    public void Order_of_calls(string lines, string calls)
    {
        ListOf("Row");
        Run(lines);
        // An entry such as "UpdateView:a0" is the datum followed by the index, which counts from
        // zero. Two Refresh calls without a frame between them give one UpdateView. Pushing an
        // empty table adds no cell, while false is a datum like others and gets index 1.
        Assert.Equal(calls, _game.Eval("return table.concat(calls, ' ')"));
        Assert.Empty(_game.Errors);
    }

    [Theory]
    [InlineData("new", 1)]
    [InlineData("OnInit", 2)]
    [InlineData("UpdateView", 2)]
    [InlineData("ClearResource", 2)]
    [InlineData("OnRecycle", 2)]
    public void An_error_is_logged_with_the_path_and_the_other_cells_are_drawn(string hook, int drawn)
    {
        ListOf("Row");
        // The second piece empties "calls", so only its own updates are counted. A cell whose
        // "new" failed has no instance to update, which leaves 1 of 2; a failure in another hook
        // keeps the instance, so both are updated. "failing" clears itself when it raises, hence
        // the single error.
        Run($"failing = '{hook}' list:SetData{{'a', 'b'}} | calls = {{}} list:SetData{{'c', 'd'}}");
        Assert.Matches("Cell: UILuaCell: .*on purpose", Assert.Single(_game.Errors));
        // Eval joins several results with a comma and a blank, so unpacking the calls and
        // splitting there gives back one string for each call.
        Assert.Equal(drawn, _game.Eval("return unpack(calls)").Split(", ").Count(call => call.StartsWith("UpdateView")));
    }

    /// <summary>
    /// Five items replace four, so the list destroys a cell and makes two. The hook calls the list each time that it runs, up to 500 times.
    /// </summary>
    [Theory]
    [InlineData("OnRecycle", "list:PushCell'x'", "abcdexxxx")]
    [InlineData("OnRecycle", "list:ForceUpdateView()", "abcde")]
    [InlineData("OnRecycle", "list:Refresh()", "abcde")]
    [InlineData("OnRecycle", "list:DeleteCell(1)", "abcde")]
    [InlineData("OnDestroy", "list:CreateCell(0)", "abcde")]
    [InlineData("new", "list:PushCell'x'", "abcde")]
    [InlineData("new", "list:RemoveCells()", "abcde")]
    public void A_hook_that_calls_its_list_lets_the_rebuild_end(string hook, string call, string shown)
    {
        var list = ListOf("Row");
        // The wrapper keeps the former hook and calls it last, so the module still does its own
        // work. "left" is nil during the first fill, which therefore runs undisturbed; the second
        // piece sets it to 500 and so turns the nested calls on.
        Run($$"""
            local Row = package.loaded.Row
            local plain = Row.{{hook}}
            function Row:{{hook}}()
              if left and left > 0 then
                left = left - 1
                {{call}}
              end
              return plain(self)
            end
            list:SetData{1, 2, 3, 4} | left = 500 list:SetData{'a', 'b', 'c', 'd', 'e'}
            """);
        // The first row is none of the shown items and is skipped. With OnRecycle and PushCell,
        // each of the four old cells pushes one x, which gives "abcdexxxx".
        Assert.Equal(shown, string.Concat(list.Rows().Skip(1).Select(row => row.Get<UIBaseCell>()!.data)));
        // Fewer than ten nested calls may happen. A rebuild that started itself again and again
        // would use up the 500 and only then end.
        Assert.Equal("true", _game.Eval("return left > 490"));
        Assert.Empty(_game.Errors);
    }

    /// <summary>The module of the cell's view, or null for a cell without a view, and the error that it causes.</summary>
    [Theory]
    [InlineData(null, null)]
    [InlineData("", null)]
    [InlineData("Bare", null)]
    [InlineData("Unborn", null)]
    [InlineData("Empty", "'Empty' must return a table")]
    [InlineData("Nowhere", "'Nowhere' not found")]
    public void A_cell_with_nothing_to_call_is_a_plain_one(string? module, string? error)
    {
        // Null leaves out the view, and "" gives a view without a module name. Bare has a string
        // where a function is expected, Unborn's "new" returns nothing, Empty is loaded as true
        // instead of a table, and Nowhere isn't loaded at all.
        var list = ListOf(module);
        Run("list:SetData{'a'} | list:SetData{'b'}");
        Assert.Equal("b", list.GetBelow<UIBaseCell>()!.data);
        // The list is destroyed before the errors are read, so that an error from the cell's end
        // would count too. A bad module is reported once, although the list is filled twice.
        SceneObject.DestroyNow(list.Object);
        if (error is null) Assert.Empty(_game.Errors);
        else Assert.Contains(error, Assert.Single(_game.Errors));
    }

    [Fact]
    public void An_instance_has_the_parts_of_its_own_copy_and_the_very_datum()
    {
        var cell = ListOf("Row").objectPool.prefab;
        // Both entries named "Part" point into the prefab. The script must see the instance's own
        // object there, which shows that references are carried over to the copy and that the
        // later of two equal names wins. An entry without a reference reads as nil.
        cell.Get<UILuaView>()!.uiElements =
        [
            new() { name = "Part", reference = cell.Transform },
            new() { name = "Part", reference = cell },
            new() { name = "Gone" },
        ];
        Run("datum = {} list:SetData{datum}");
        Assert.Equal("Row, Rows, true, nil, true, nil", _game.Eval("""
            return last.name, last.gameObject.Transform.Parent.Name, last.elements.Part == last.gameObject, last.elements.Gone,
              last.data == datum, _G_LuaView
            """));
    }

    /// <summary>
    /// With this many cells LuaJIT compiles the module. Its "new" ends in a tail call, which leaves no Lua function on the stack.
    /// </summary>
    [Fact]
    public void A_long_list_is_refilled_again_and_again()
    {
        // The module needn't exist yet when the list is built; the script below loads it before
        // the first SetData.
        var cell = ListOf("Lean").objectPool.prefab;
        cell.Get<UILuaView>()!.uiElements = [new() { name = "Root", reference = cell }];
        Run("""
            local Lean = {}
            Lean.__index, package.loaded.Lean = Lean, Lean
            function Lean:new() return setmetatable({}, self) end
            function Lean:UpdateView() self.elements.Root.Name = self.data.name end
            rows = {}
            for i = 1, 500 do rows[i] = { name = "Row " .. i } end
            """);
        for (var i = 0; i < 10; i++) Run("list:SetData(rows)");
        // Taking one error keeps the message of a failure short where thousands could have been
        // logged.
        Assert.Empty(_game.Errors.Take(1));
        // UpdateView renames the cell's root through its elements, so an object of this name
        // proves that the last of the 500 rows was drawn.
        Assert.True(SceneObject.Find("Row 500"));
        // The inner parentheses cut the results of jit.status down to the first, which tells
        // whether the compiler is on.
        Assert.Equal("true", _game.Eval("return (jit.status())"));
    }

    [Fact]
    public void Cells_that_outlive_their_scripts_fall_silent()
    {
        var list = ListOf("Row");
        Run("list:SetData{{}}");
        // From here on the cells belong to a script state that is gone. Refreshing, stepping,
        // removing and destroying must neither reach the new state's "calls" nor log an error.
        ScriptGame.Host.ReStart();
        list.Refresh();
        _game.Game.Step();
        list.RemoveCells();
        SceneObject.DestroyNow(list.Object);
        Assert.Equal("0", _game.Eval("return #calls"));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_destroyed_cell_lets_go_of_its_instance_at_once()
    {
        var list = ListOf("Row");
        // The weak table doesn't keep the instance alive, and clearing "last" drops the script's
        // own strong reference. What remains could only be held from the cell's side.
        Run("list:SetData{'a'} | weak = setmetatable({ last }, { __mode = 'v' }) last = nil");
        var cell = list.GetBelow<UILuaCell>()!;
        SceneObject.DestroyNow(list.Object);
        Run("Veltra.Framework.Lua.LuaUpdater.Init(function() end, function() end)");
        Assert.Equal("nil", _game.Eval("collectgarbage() return weak[1]"));
        // The C# cell stays reachable until here, so the instance can't have been freed merely
        // because the cell itself was collected.
        GC.KeepAlive(cell);
    }

    /// <summary>A screen is in the global already when this view is shown. A view that isn't a cell's is a screen too.</summary>
    [Theory]
    [InlineData(true, false, "Second")]
    [InlineData(true, true, "Second")]
    [InlineData(false, false, "First")]
    public void The_global_holds_the_parts_of_the_last_screen(bool autoReference, bool isCell, string published)
    {
        // The first view is always published, so "First" in the result means that the second one
        // left the global alone. That happens only in the case with autoReference off;
        // SetGlobalWithName publishes the second view in all three cases.
        Show("First", true, false);
        var view = Show("Second", autoReference, isCell);
        view.SetGlobalWithName("Named");
        Assert.Equal($"{published}, Second", _game.Eval("return _G_LuaView.Root.Name, Named.Root.Name"));
        Assert.Same(view.Object, view.GetReferenceByName("Root"));

        static UILuaView Show(string name, bool autoReference, bool isCell)
        {
            var root = ListBuilder.Cell<UILuaView>();
            var view = root.Get<UILuaView>()!;
            root.Name = name;
            view.autoReference = autoReference;
            view.isCell = isCell;
            view.uiElements = [new() { name = "Root", reference = root }];
            // Activation comes last, because the view reads its flags and elements when it is
            // shown.
            root.SetActive(true);
            return view;
        }
    }

    /// <summary>
    /// Builds a list whose cells use the given module; null gives cells without a view. The list
    /// also becomes the global "list", replacing an earlier one.
    /// </summary>
    UIBaseList ListOf(string? module)
    {
        var cell = ListBuilder.Cell<UILuaCell>();
        if (module is not null)
        {
            var view = cell.Add<UILuaView>();
            view.uiName = module;
            view.isCell = true;
        }
        var list = ListBuilder.Around(cell);
        ScriptGame.Host.luaState!["list"] = list;
        return list;
    }

    void Run(string lines)
    {
        // The split is plain text, so a script given to Run can't contain "|" for itself. Each
        // piece is followed by one frame, the last one included.
        foreach (var line in lines.Split('|'))
        {
            _game.Eval(line);
            _game.Game.Step();
        }
    }
}
