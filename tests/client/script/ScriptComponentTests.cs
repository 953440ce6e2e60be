/*
 * Tests the components that scripts and host share: binders, named scene components, toggles,
 * contact handlers and tween presets. A test builds its objects through Made and the helpers on
 * top of it, runs Lua through Eval, and steps the game where time or physics matters. Callbacks
 * report through the Lua function hear, whose list Heard reads back as one text. Small
 * set-up-and-ask checks are rows of Cases; those that need steps or several checks have methods of
 * their own.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class ScriptComponentTests : IDisposable
{
    /// <summary>
    /// show prints the type of each key, so that the text "0" can be told from the number 0, and
    /// sorts its entries because pairs promises no order.
    /// </summary>
    const string Helpers = """
        heard = {}
        function hear(what) heard[#heard + 1] = tostring(what) end
        function show(t)
          local pairs_ = {}
          for k, v in pairs(t) do pairs_[#pairs_ + 1] = ("%s %s=%s"):format(type(k), k, type(v) == "string" and v or v.Name) end
          table.sort(pairs_)
          return table.concat(pairs_, ", ")
        end
        function get(name, class) return Engine.SceneObject.Find(name):Get(class) end
        finder = KZ.KZLuaSceneFinder.getInstance
        """;

    /// <summary>
    /// xUnit makes a new instance for each test, so each has its own game. Helpers goes in as the
    /// host's require list, which lets the contact test still read heard after ReStart.
    /// </summary>
    readonly ScriptGame _game = new ScriptGame().Start(Helpers);

    /// <summary>What the host sets up, a script, and what it returns.</summary>
    public static TheoryData<string, Action, string, string> Cases => new()
    {
        {
            "a binder publishes the last of a name that lives",
            () => Binder(true, ("a", new("One")), ("", new("Two")), ("b", Gone()), ("a", new("Three")), ("a", Gone())),
            "return show(_G_LuaBinder)",
            "string a=Three"
        },
        {
            "the next binder takes the global", () =>
            {
                Binder(true, ("a", new("One")));
                // The second binder replaces the whole table instead of adding to it, so "a" is
                // missing from the answer.
                Binder(true, ("b", new("Two")));
            },
            "return show(_G_LuaBinder)",
            "string b=Two"
        },
        {
            "one that isn't automatic waits",
            () => Binder(false, ("a", new("One"))),
            """
            local before = _G_LuaBinder
            get('Part', KZ.KZLuaBinder):SetGlobal()
            return tostring(before) .. ' ' .. _G_LuaBinder.a.Name
            """,
            "nil One"
        },
        {
            "by name the first that lives is found",
            () => Binder(false, ("a", Gone()), ("a", new("One")), ("a", new("Two"))),
            "return get('Part', KZ.KZLuaBinder):GetReferenceByName('a').Name",
            "One"
        },
        {
            "an empty name finds nothing",
            () => Binder(false, ("", new("One"))),
            "return tostring(get('Part', KZ.KZLuaBinder):GetReferenceByName(''))",
            "nil"
        },
        {
            "the first to take a name keeps it", () =>
            {
                // Both register as "door"; One and Two are only the objects' names, by which the
                // answer tells who holds it.
                Named("One");
                Named("Two");
            },
            "return finder:FindSceneComponent('door').Name",
            "One"
        },
        {
            "also when the second goes", () =>
            {
                Named("One");
                // Two never got the name, so its end must not free what One holds.
                SceneObject.DestroyNow(Named("Two"));
            },
            "return finder:FindSceneComponent('door').Name",
            "One"
        },
        {
            "the name is free when the first goes", () =>
            {
                // One has to go before Two is made, as a name is taken when a component starts and
                // a later one doesn't displace its holder.
                SceneObject.DestroyNow(Named("One"));
                Named("Two");
            },
            "return finder:FindSceneComponent('door').Name",
            "Two"
        },
        {
            "a script frees it whoever has it",
            () => Named("One"),
            "finder:UnRegComponent('door') return tostring(finder:FindSceneComponent('door'))",
            "nil"
        },
        {
            "a list gets texts as keys",
            () => ScriptGame.Host.luaState!["made"] = new List<string> { "x", "y", "z" }.ToLuaTable(),
            "return show(made)",
            "string 0=x, string 1=y, string 2=z"
        },
        {
            "so does a map",
            () => ScriptGame.Host.luaState!["made"] = new Dictionary<int, string> { [7] = "x" }.ToLuaTable(),
            "return show(made)",
            "string 7=x"
        },
        {
            "a contact's method must be a function",
            () => Made<KZLuaEntity>(_ => { }),
            """
            local entity = get('Part', KZ.KZLuaEntity)
            return tostring(pcall(entity.SetLuaTable, entity, { OnTriggerExit = 5 }))
            """,
            "false"
        },
        {
            "a move needs its target",
            () => Made<ITweenLuaHelper>(helper => helper.datas = [new()]),
            """
            local helper = get('Part', ITweenLuaHelper)
            local _, reason = pcall(helper.MoveToFromPoint, helper, helper.Object, 0, nil)
            return reason:match('no targetObj')
            """,
            "no targetObj"
        },
    };

    /// <summary>
    /// The rows hold delegates, which xUnit can't serialize, so they are not enumerated during
    /// discovery. What a row sets up runs inside the test, when the game exists.
    /// </summary>
    [Theory]
    [MemberData(nameof(Cases), DisableDiscoveryEnumeration = true)]
    public void A_script_finds_what_the_host_has_set_up(string what, Action setUp, string line, string answer)
    {
        setUp();
        // what stands on both sides, so it can't fail the check but names the row in the message.
        Assert.Equal((what, answer), (what, _game.Eval(line)));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_toggle_tells_its_number_when_it_goes_on()
    {
        var toggle = new SceneObject("Tab").Add<Toggle>();
        toggle.Object.Add<KZLuaToggleComponent>().toggleIndex = 3;
        // Passes each change on as the message that the component listens for; without it the
        // script would hear nothing.
        toggle.Changed.Add(_ => toggle.Send("OnToggleValueChanged"));
        _game.Eval("get('Tab', KZ.KZLuaToggleComponent).onClickWithInt = hear");
        // Going off adds nothing, so three changes give two entries.
        foreach (bool value in new[] { true, false, true }) toggle.Value = value;
        Assert.Equal("3 3", Heard);
    }

    [Fact]
    public void Contacts_reach_the_table_until_its_state_ends()
    {
        // The ball starts at the origin, above both boxes, and falls through the trigger at -3
        // before it lands on the solid floor at -6. That fixes the order of the expected texts.
        var ball = Made<KZLuaEntity>(entity => entity.Object.Add<SphereCollider>()).Object;
        var body = ball.Add<Body>();
        Box("Mist", -3).IsTrigger = true;
        Box("Floor", -6);
        // The methods are reached through __index, so the component must look beyond the table's
        // own keys. The later SetLuaTable(nil) must leave the first table in use, as contacts are
        // still expected. Trigger methods get the other side directly, collision methods through
        // Other.
        _game.Eval("""
            local Ball = {}
            for _, method in ipairs { "OnTriggerEnter", "OnTriggerExit", "OnCollisionEnter", "OnCollisionExit" } do
              Ball[method] = function(self, it) hear(self.name .. method .. (method:find("Trigger") and it or it.Other).Name) end
            end
            local entity = get('Part', KZ.KZLuaEntity)
            entity:SetLuaTable(setmetatable({ name = "ball" }, { __index = Ball }))
            entity:SetLuaTable(nil)
            """);
        _game.Game.Step(60);
        // The push upwards lifts the ball off the floor, which brings about the collision's exit.
        body.Velocity = new(0, 4, 0);
        _game.Game.Step(6);
        Assert.Equal("ballOnTriggerEnterMist ballOnTriggerExitMist ballOnCollisionEnterFloor ballOnCollisionExitFloor", Heard);

        ScriptGame.Host.ReStart();
        _game.Game.Step(30);
        // Four entries were heard before the restart, so an empty text means a fresh list, and
        // that the old table's methods added nothing to it.
        Assert.Equal("", Heard);
        Assert.Empty(_game.Errors);

        static BoxCollider Box(string name, float y) => At(new(0, y, 0), name).Object.Add<BoxCollider>();
    }

    [Fact]
    public void A_fresh_preset_counts_evenly_from_0_to_1_whatever_its_ease()
    {
        // OutBounce would give uneven values, so even ones show that TickValue doesn't apply the
        // ease.
        Made<ITweenLuaHelper>(helper => helper.datas = [new() { easeType = Ease.OutBounce }]);
        _game.Eval("""
            local helper = get('Part', ITweenLuaHelper)
            helper:TickValue(helper.Object, 0, function(value) hear(('%.2f'):format(value)) end, function() hear('end') end)
            """);
        _game.Game.Step(8, 0.25f);
        // Steps of 0.25 that each add a sixth mean a duration of 1.5, reached after six of the
        // eight steps. EndsWith leaves room for values heard before these.
        Assert.EndsWith("0.17 0.33 0.50 0.67 0.83 1.00 end", Heard);
    }

    /// <summary>
    /// The boat starts at world x 100. A local target of 4 means 104, with 102 halfway; a world
    /// target of 4 has 52 halfway. MoveToFromPoint goes from 10 to 20 in the world, though islocal
    /// is true.
    /// </summary>
    [Theory]
    [InlineData("MoveTo", true, 102, 104)]
    [InlineData("MoveTo", false, 52, 4)]
    [InlineData("MoveToFromPoint", true, 15, 20)]
    public void A_preset_moves_in_its_own_space_and_between_objects_in_the_worlds(string move, bool local, float halfway, float end)
    {
        var preset = new ItweenData
        {
            time = 0.5f, target = new(4, 0, 0), islocal = local, fromObj = At(new(10, 0, 0)), targetObj = At(new(20, 0, 0)),
        };
        var boat = Made<ITweenLuaHelper>(helper => helper.datas = [preset]).Transform;
        // With keepWorld false the boat keeps its local position of 0 and so moves to world x 100,
        // on which the expected numbers rest.
        boat.SetParent(At(new(100, 0, 0)), keepWorld: false);
        _game.Eval($"local h = get('Part', ITweenLuaHelper) h:{move}(h.Object, 0, function() hear(h.Transform.Position.x) end)");
        // One step is half of the preset's 0.5; the two that follow go one past its end, so that
        // the callback has run.
        _game.Game.Step(1, 0.25f);
        Assert.Equal(halfway, boat.Position.x);
        _game.Game.Step(2, 0.25f);
        Assert.Equal($"{end}", Heard);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Reading doesn't clear the list, so the text covers all that was heard in the current state.
    /// </summary>
    string Heard => _game.Eval("return table.concat(heard, ' ')");

    /// <summary>Makes a component whose members are set before it starts, as in a template.</summary>
    static T Made<T>(Action<T> set, string name = "Part") where T : Component, new()
    {
        var holder = new SceneObject(name);
        // The holder must be inactive before Add and active only after set, or the component would
        // start with its members unset.
        holder.SetActive(false);
        var part = holder.Add<T>();
        set(part);
        holder.SetActive(true);
        return part;
    }

    /// <summary>
    /// Elements keep their order, which decides between equal names: with One, Three and a
    /// destroyed object all under "a", the binder publishes Three.
    /// </summary>
    static void Binder(bool automatic, params (string Name, SceneObject Reference)[] elements) => Made<KZLuaBinder>(binder =>
    {
        binder.autoReference = automatic;
        binder.bindNodeList = [.. elements.Select(element => new KZLuaElement { name = element.Name, reference = element.Reference })];
    });

    /// <summary>
    /// name is the object's; the component's is always "door", so that two calls compete for it.
    /// </summary>
    static SceneObject Named(string name) => Made<KZLuaSceneComponent>(part => part.componentName = "door", name).Object;

    /// <summary>
    /// The object has no parent yet, so position is a place in the world.
    /// </summary>
    static Transform At(Vector3 position, string name = "Place") => new SceneObject(name) { Transform = { Position = position } }.Transform;

    /// <summary>
    /// The result is a reference to a destroyed object, not null, so binders have to check whether
    /// it lives.
    /// </summary>
    static SceneObject Gone()
    {
        var gone = new SceneObject();
        SceneObject.DestroyNow(gone);
        return gone;
    }
}
