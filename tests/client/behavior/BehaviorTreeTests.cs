/*
 * Tests behavior trees from single nodes up to agents that load a tree from a stored blob and tick
 * it frame by frame. Scripted Leaf nodes or a replaced BehaviorTreeAccelerator.DefaultActionCall
 * supply the results, so a test can predict each answer of the nodes above. Record and Call make
 * protobuf records, which go either straight to BTAsset.ParsePBSubTree or through Bytes into the
 * asset of an agent. The rest covers the hooks, the blackboard, the links between nodes and the
 * stored forms of an action.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using GNBehaviorTree;
using KZ;
using ProtoBuf;
using Xunit;
using Action = GNBehaviorTree.Action;

namespace Tests;

public sealed class BehaviorTreeTests : IDisposable
{
    /// <summary>
    /// xUnit creates an instance of the class for each test case, so the game and the blackboard
    /// are not shared between cases.
    /// </summary>
    readonly TestGame _game = new();
    readonly Context _context = new();

    public void Dispose()
    {
        // One test disposes the game itself to make way for another, and the missing folder shows
        // that this has been done.
        if (Directory.Exists(_game.Folder)) _game.Dispose();
    }

    /// <summary>
    /// A node without children whose results are given as letters, one for each tick: Success, Failure, Running, A for Repeat (again), or
    /// Error. The last one is repeated from then on.
    /// </summary>
    sealed class Leaf(string results) : Node
    {
        int _ticks;

        /// <summary>
        /// The index stops at the last letter while the count goes on: "RS" gives R, S, S and so
        /// on. At least one letter is needed, because an empty text would lead to the index -1 and
        /// throw.
        /// </summary>
        public override Status Tick(SceneObject? agent, Context context) => results[Math.Min(_ticks++, results.Length - 1)] switch
        {
            'S' => Status.Success,
            'F' => Status.Failure,
            'R' => Status.Running,
            'A' => Status.Repeat,
            _ => Status.Error,
        };

        public int Ticks => _ticks;
    }

    // The results of each child, those of the parent, as the letters of Leaf, and how often each child was ticked.
    [Theory]
    [InlineData("Selector", "F,F", "FF", "2,2")]
    [InlineData("Selector", "F,S", "SS", "2,2")]
    [InlineData("Selector", "F,RS", "RS", "2,2")]
    [InlineData("Selector remembering", "F,RS", "RS", "1,2")]
    [InlineData("Selector", "F,AS", "AS", "1,2")]
    [InlineData("Selector", "", "F", "")]
    [InlineData("Selector remembering", "F,S", "SS", "2,2")]
    [InlineData("Sequence", "S,AF,S", "AF", "1,2,0")]
    [InlineData("Sequence", "S,RS,S", "RS", "2,2,1")]
    [InlineData("Sequence remembering", "S,RS,S", "RS", "1,2,1")]
    [InlineData("Sequence remembering", "S,RS", "RSS", "2,3")]
    [InlineData("Sequence", "", "S", "")]
    [InlineData("RandomSelector", "AAF", "AAF", "3")]
    [InlineData("RandomSelector", "", "S", "")]
    [InlineData("Parallel", "F,S,R", "SS", "2,2,0")]
    [InlineData("Parallel failing", "S,F,R", "FF", "2,2,0")]
    [InlineData("Parallel", "F,E,S", "E", "1,1,0")]
    [InlineData("Parallel", "", "R", "")]
    [InlineData("Inverter", "SFRAE", "FSRAE", "5")]
    [InlineData("Succeeder", "F", "S", "1")]
    [InlineData("Succeeder", "", "S", "")]
    [InlineData("Repeater 2", "S", "AASAAS", "6")]
    [InlineData("Repeater 2", "R", "AAAA", "4")]
    [InlineData("Repeater 0", "RF", "RF", "2")]
    [InlineData("UntilSucceed 3", "F", "AAASAAAS", "6")]
    [InlineData("UntilSucceed 0", "FFS", "AAS", "3")]
    [InlineData("UntilSucceed 0", "", "E", "")]
    [InlineData("Inverter", "", "E", "")]
    [InlineData("Repeater 1", "", "E", "")]
    [InlineData("LinkNode", "", "E", "")]
    public void Nodes_answer_by_the_results_of_their_children(string kind, string children, string expected, string ticks)
    {
        var tree = DataAsset.Create<BehaviorTree>();
        var node = Make(tree, kind);
        // Without children the list is empty and no leaf is made, which is how the rows for
        // childless nodes work.
        var leaves = children.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(results => new Leaf(results)).ToArray();
        foreach (var leaf in leaves) node.ConnectChild(leaf);
        // rootNode is null until a root is set, so this comes before the node is connected to it.
        tree.SetRoot(tree.CreateNode<Root>());
        tree.rootNode!.ConnectChild(node);

        // The tree is ticked once for each expected letter. For "Sequence remembering" with
        // "S,RS", the first tick runs both children and answers R, the second goes on with the
        // second child, and the third starts over. That makes RSS and the counts 2,3. Repeat
        // resumes at its child even without remembering, as "F,AS" with 1,2 shows.
        Assert.Equal(expected, string.Concat(expected.Select(_ => Letter(tree.Tick(null, _context)))));
        // The counts also show ticks that skip the child: "UntilSucceed 3" answers eight times but
        // ticks its leaf six times, because the S that ends a round comes without a tick of the
        // leaf.
        Assert.Equal(ticks, string.Join(',', leaves.Select(leaf => leaf.Ticks)));
    }

    // The results of the condition, the two branches and the selector, as the letters of Leaf, and how often the first three were ticked.
    [Theory]
    [InlineData("SF", "S", "F", "SF", "2,1,1")]
    [InlineData("SFF", "AS", "R", "ASR", "3,2,1")]
    [InlineData("R", "S", "S", "E", "1,0,0")]
    public void A_condition_chooses_a_branch(string condition, string first, string second, string expected, string ticks)
    {
        var tree = DataAsset.Create<BehaviorTree>();
        var record = Call();
        // A condition selector keeps its condition in the same action record that a plain action
        // uses, so changing the type of a call is enough.
        record.btType = (int)BTType.BT_condselector;
        var selector = BTAsset.ParsePBSubTree(record, tree)!;
        Leaf[] leaves = [new(condition), new(first), new(second)];
        // The condition is a call and no child node, so its leaf is reached through the callback.
        // Just the two branches are connected below.
        BehaviorTreeAccelerator.DefaultActionCall = (_, _, _, _) => leaves[0].Tick(null, _context);
        selector.ConnectChild(leaves[1]);
        selector.ConnectChild(leaves[2]);
        // With "SFF", "AS" and "R", the first tick chooses the first branch, which repeats. The
        // second tick stays with that branch although the condition now fails, and only the third
        // goes to the other. A condition that answers neither S nor F is an error, and no branch
        // is ticked.
        Assert.Equal(expected, string.Concat(expected.Select(_ => Letter(selector.Tick(null, _context)))));
        Assert.Equal(ticks, string.Join(',', leaves.Select(leaf => leaf.Ticks)));
    }

    [Fact]
    public void A_random_child_is_ticked_again_while_it_repeats()
    {
        var tree = DataAsset.Create<BehaviorTree>();
        var selector = tree.CreateNode<RandomSelector>();
        Leaf[] leaves = [new("A"), new("A")];
        foreach (var leaf in leaves) selector.ConnectChild(leaf);
        for (int i = 0; i < 20; i++) selector.Tick(null, _context);
        // Either leaf may be chosen, hence the sorting. If each tick chose anew, 20 ticks for one
        // leaf would be very unlikely.
        Assert.Equal([0, 20], leaves.Select(leaf => leaf.Ticks).Order());
    }

    [Fact]
    public void The_hooks_see_every_node_but_the_root()
    {
        var tree = DataAsset.Create<BehaviorTree>();
        tree.SetRoot(tree.CreateNode<Root>());
        var inverter = tree.CreateNode<Inverter>();
        tree.rootNode!.ConnectChild(inverter);
        inverter.ConnectChild(new Leaf("F"));
        var seen = "";
        tree.nodeWillTick = node => seen += $"{node.GetTypeString()[0]}";
        tree.nodeDidTick = (node, status) => seen += $"{node.GetTypeString()[0]}={Letter(status)} ";
        tree.Tick(null, _context);
        // The hook isn't called for a node that was also the last one before, so the second tick of the inverter isn't announced.
        tree.Tick(null, _context);
        Assert.Equal("INN=F I=S NN=F I=S ", seen);
    }

    /// <summary>
    /// Running and Repeat both begin with R, so Repeat gets the letter A.
    /// </summary>
    static char Letter(Status status) => status == Status.Repeat ? 'A' : $"{status}"[0];

    /// <summary>
    /// The first word names the type in BTType, whatever its case. The last word may be
    /// "remembering", a number, or a word that only matters by being there. Repeater and
    /// UntilSucceed need their number, as words[1] is read without a check.
    /// </summary>
    static Node Make(BehaviorTree tree, string kind)
    {
        string[] words = kind.Split(' ');
        var record = Record(Enum.Parse<BTType>("BT_" + words[0], ignoreCase: true));
        record.remember = words[^1] == "remembering";
        var node = BTAsset.ParsePBSubTree(record, tree)!;
        switch (node)
        {
            // The strategy is the number of words after the name: 0 for "Parallel" and 1 for
            // "Parallel failing".
            case Parallel parallel: parallel.strategy = (Parallel.ResolutionStrategy)(words.Length - 1); break;
            case Repeater repeater: repeater.SetRepetitions(int.Parse(words[1])); break;
            case UntilSucceed until: until.SetMaxticks(int.Parse(words[1])); break;
        }
        return node;
    }

    [Fact]
    public void Signatures_are_those_that_stored_trees_hold()
    {
        // The numbers are written out and not computed, because trees on disk hold them. A change
        // to the hash that was consistent in itself would still break those trees, and this test
        // would notice it.
        Assert.Equal((371857150, 1099313834), (BTUtils.HashOf(""), BTUtils.HashOf("abc")));
        Assert.Equal(-1437544071, BTUtils.GenMethodSig(typeof(LuaKZBattleAction).GetMethod("SelectRandomTarget")));
        Assert.Equal(-1, BTUtils.GenMethodSig(null));
    }

    static PBBTNode Record(BTType kind, params PBBTNode[] children)
    {
        var record = new PBBTNode { btType = (int)kind };
        record.children.AddRange(children);
        return record;
    }

    /// <summary>
    /// The defaults make a call that can be built, and a test replaces the one argument it wants to
    /// be wrong. The signature 5 turns up again in the error of an action that fails to execute.
    /// </summary>
    static PBBTNode Call(string script = "GNBehaviorTree.LuaKZBattleAction", string type = "System.Int32", string value = "1") =>
        new()
        {
            btType = (int)BTType.BT_action,
            action = new()
            {
                script = script,
                method = "CheckRandom",
                actionSig = 5,
                parameters = { new() { key = "prob", type = type, value = value } },
            },
        };

    static byte[] Bytes(PBBTNode top)
    {
        using var stream = new MemoryStream();
        Serializer.Serialize(stream, top);
        return stream.ToArray();
    }

    /// <summary>
    /// The rows go from damaged bytes to well-formed records that break a rule of the tree. The
    /// "random" bytes come from a formula, so a failure can be repeated.
    /// </summary>
    public static TheoryData<string, byte[]?> Unbuildable => new()
    {
        { "no blob", null },
        { "one byte", [8] },
        { "cut", Bytes(new() { child = Record(BTType.BT_root, Call()) })[..^9] },
        { "random", [.. Enumerable.Range(0, 300).Select(i => (byte)(i * i * 7 + 3))] },
        { "no root record", Bytes(new() { guid = "x" }) },
        { "a selector as root", Bytes(new() { child = Record(BTType.BT_selector) }) },
        { "two children below the root", Bytes(new() { child = Record(BTType.BT_root, Call(), Call()) }) },
        { "an action without its call", Bytes(new() { child = Record(BTType.BT_root, Record(BTType.BT_action)) }) },
        { "another type than the listed ones", Bytes(new() { child = Record(BTType.BT_root, Call(type: "System.IO.FileInfo")) }) },
        { "a value of another type", Bytes(new() { child = Record(BTType.BT_root, Call(value: "many")) }) },
        { "nested too deep", Nested(10_000) },
    };

    /// <summary>
    /// A record that is nested too deep for the serializer to write. Each level is the field 6, its length and the next level.
    /// </summary>
    static byte[] Nested(int levels)
    {
        // The record is built from the inside out, because each level has to state the length of
        // what it contains.
        List<byte> inner = [0x20, 0xEB, 0x07];
        for (int i = 0; i < levels; i++)
        {
            List<byte> length = [];
            for (int left = inner.Count; ; left >>= 7)
            {
                // A length is written in groups of seven bits, the lowest first, and the high bit
                // says that another group follows. For example, 300 becomes 0xAC 0x02.
                length.Add((byte)(left > 127 ? left & 127 | 128 : left));
                if (left <= 127) break;
            }
            // 0x32 is 6 * 8 + 2: the field 6 with the wire type 2, which announces a length.
            inner = [0x32, .. length, .. inner];
        }
        return [.. inner];
    }

    /// <summary>
    /// Discovery doesn't enumerate the rows, so the blobs are made when the test runs.
    /// </summary>
    [Theory, MemberData(nameof(Unbuildable), DisableDiscoveryEnumeration = true)]
    public void Records_that_give_no_tree_leave_the_agent_without_one(string what, byte[]? blob)
    {
        var agent = new SceneObject(what).Add<BehaviorTreeAgent>();
        agent.btAsset = DataAsset.Create<BTAsset>();
        agent.btAsset.serializedPBBehaviorTree = blob;
        agent.CreateBehaviorTree("");
        // An agent ticks every third frame, so four steps include a frame in which a tick would be
        // due. The missing tree must not cause a complaint then either.
        _game.Step(4);
        Assert.Null(agent.behaviorTree);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void An_agent_ticks_every_third_frame_and_takes_its_libraries_with_it()
    {
        KZAIBridge.TryRegCallback();
        var agent = new SceneObject("agent").Add<BehaviorTreeAgent>();
        agent.btAsset = DataAsset.Create<BTAsset>();
        agent.btAsset.serializedPBBehaviorTree =
            Bytes(new() { child = Record(BTType.BT_root, Record(BTType.BT_decorator, Call()), Call()) });
        agent.CreateBehaviorTree("ann");
        // The two nodes are the root and the plain action. The decorator record and its call add
        // none, and don't count as a second child of the root, which would make the tree
        // unbuildable.
        Assert.Equal(2, agent.behaviorTree!.nodes.Count);
        Assert.Equal("ann", Assert.Single(Action.ActionLibraries).Value.btAssetInstanceGuid);

        // Two frames pass, then five while the agent is disabled, which don't count. The next
        // enabled frame is the third and brings the first tick, and three more bring the second.
        _game.Step(2);
        agent.isEnable = false;
        _game.Step(5);
        Assert.Empty(_game.Errors);
        agent.isEnable = true;
        _game.Step();
        Assert.Contains("5 execute error", Assert.Single(_game.Errors));
        _game.Step(3);
        Assert.Equal(2, _game.Errors.Length);

        // The asset is kept in a variable to be looked at after the agent is gone. A destroyed
        // asset converts to false although the reference isn't null.
        var asset = agent.btAsset;
        SceneObject.DestroyNow(agent.Object);
        _game.Step();
        Assert.Empty(Action.ActionLibraries);
        Assert.False(asset);
    }

    [Fact]
    public void The_example_has_a_node_of_every_kind()
    {
        // The game of this class has to end before the ScriptGame below starts with a package of
        // its own.
        _game.Dispose();
        const string Path = "templates/BundleResources/AI/Example.tree";
        using var content = new TemporaryContent
        {
            ["settings/game.txt"] = "",
            ["templates/bundle.txt"] = "ai",
            [Path] = File.ReadAllText($"{SamplePackage.Source}/{Path}"),
        };
        // Packing comes before the game that opens the package, and the example is part of it only
        // because its folder is listed in bundle.txt as "ai".
        content.Pack();
        using var scripts = new ScriptGame(content.Package);
        KZAssetManager.getInstance.Init();
        var asset = Assert.IsType<BTAsset>(ResourcesLoad.LoadObject("BundleResources/AI/Example.asset"));
        var tree = asset.Deserialize(needJs: false)!;
        // Types are counted once each, so many nodes of one kind cannot make up for a kind that is
        // missing.
        Assert.Equal(BehaviorTree.NodeTypes.Length + 1, tree.nodes.Select(node => node.GetType()).Distinct().Count());
        // Single also demands that no other node is cut off from the root.
        Assert.Equal("aside", tree.nodes.Single(node => !node.rootReach).GUID);
        Assert.Equal(Status.Error, tree.Tick(null, _context));
    }

    [Theory]
    [InlineData("GNBehaviorTree.Nothing")]
    [InlineData("System.Text.StringBuilder")]
    public void An_action_of_a_class_that_is_no_library_cannot_run(string script)
    {
        var tree = DataAsset.Create<BehaviorTree>();
        // Parsing still yields a node for an unknown class and for one that exists but is no
        // library. The failure shows when the node is ticked.
        var action = (Action)BTAsset.ParsePBSubTree(Call(script), tree)!;
        Assert.Equal(Status.Error, action.Tick(null, _context));
        Assert.Equal(["An action node does not have an associated ActionLibrary"], _game.Complaints);
    }

    [Fact]
    public void An_action_hands_its_arguments_and_the_blackboard_of_the_tick_to_the_first_callback()
    {
        List<object?> seen = [];
        BehaviorTreeAccelerator.DefaultActionCall = (library, _, _, args) =>
        {
            seen.AddRange([library.context, args[0]]);
            return Status.Success;
        };
        // The callback set above must stay in place: registering doesn't replace one that is
        // already there, or the list would remain empty.
        KZAIBridge.TryRegCallback();
        var action = (Action)BTAsset.ParsePBSubTree(Call(), DataAsset.Create<BehaviorTree>())!;
        action.Tick(null, _context);
        action.SetParameter("prob", 2);
        var other = new Context();
        action.Tick(null, other);
        // The second tick sees both the new blackboard and the changed parameter, so neither is
        // kept from the first.
        Assert.Equal([_context, 1, other, 2], seen);
    }

    [Fact]
    public void A_link_ticks_its_own_tree_which_its_helper_does_not_own()
    {
        // Running is passed up from the inner action through the inner root, the link and the
        // outer root, which the first assertion relies on.
        BehaviorTreeAccelerator.DefaultActionCall = static (_, _, _, _) => Status.Running;
        var agent = new SceneObject("agent").Add<BehaviorTreeAgent>();
        agent.btAsset = DataAsset.Create<BTAsset>();
        agent.btAsset.serializedPBBehaviorTree = Bytes(new()
        {
            child = Record(BTType.BT_root, new PBBTNode { btType = (int)BTType.BT_linknode, child = Record(BTType.BT_root, Call()) }),
        });
        agent.CreateBehaviorTree("");
        var tree = agent.behaviorTree!;
        Assert.Equal(Status.Running, tree.Tick(null, agent.context));

        var link = (LinkNode)tree.nodes[1];
        tree.linkNodes = [link];
        // This gives the agent a child object as helper for the link. Destroying the helper must
        // spare the agent's blackboard and the linked tree, which only end with the agent.
        KZBTLuaBridge._CreateAILinkNodes(agent);
        agent.context.Set("holder", "Ann");
        SceneObject.DestroyNow(agent.Transform.GetChild(0).Object);
        var linked = link.agentTree!;
        Assert.True(agent.context.ContainsKey("holder") && linked);
        SceneObject.DestroyNow(agent.Object);
        _game.Step();
        Assert.False(linked);
    }

    [Fact]
    public void The_blackboard_refuses_absent_keys_and_other_types()
    {
        _context.Set("hp", 3);
        // Asking for "mp" with a default also stores it: the later Get without a default finds 5
        // and doesn't throw.
        Assert.Equal((3, 5), (_context.Get<int>("hp"), _context.Get("mp", 5)));
        Assert.Contains("Key x not found in the current context",
            Assert.Throws<MissingMemberException>(() => _context.Get<int>("x")).Message);
        // The type of the first value binds the key, and the refused write leaves the 3 in place.
        Assert.Throws<InvalidCastException>(() => _context.Set("hp", "many"));
        Assert.Equal((3, 5), (_context.Get<int>("hp"), _context.Get<int>("mp")));
        _context.Set<string?>("name", null);
        // A stored null has no type to conflict with, so it reads as the default of the type asked
        // for.
        Assert.Equal(0, _context.Get<int>("name"));
    }

    [Fact]
    public void Connections_are_checked_from_both_ends()
    {
        var tree = DataAsset.Create<BehaviorTree>();
        var (root, selector, action) = (tree.CreateNode<Root>(), tree.CreateNode<Selector>(), tree.CreateNode<Action>());
        root.ConnectChild(selector);
        selector.ConnectChild(action);
        // Ancestors are listed from the nearest upwards, and connecting a child has set its
        // parent.
        Assert.Equal<Node>([selector, root], action.Ancestors);
        // Each call is refused and must leave the tree as it was, since the next ones and the
        // check of Disconnect build on the same three nodes.
        string[] messages =
        [
            Message(() => root.ConnectChild(action)), Message(() => root.DisconnectChild(action)), Message(() => root.parent = selector),
            Message(() => action.parent = root), Message(() => action.parent = null), Message(() => action.ConnectChild(root)),
        ];
        Assert.Equal(
        [
            "GNBehaviorTree.Root already has a connected child, cannot connect GNBehaviorTree.Action",
            "GNBehaviorTree.Action is not a child of GNBehaviorTree.Root",
            "The Root node cannot have a parent connection",
            "GNBehaviorTree.Root must contain GNBehaviorTree.Action as a child before setting the child parent property",
            "Cannot set parent of GNBehaviorTree.Action to null because GNBehaviorTree.Selector still contains it in its children",
            "GNBehaviorTree.Action cannot have child connections",
        ], messages);
        selector.Disconnect();
        // Disconnect cuts in both directions: the selector loses its parent and its child, and the
        // child loses its parent.
        Assert.Equal((0, null, null), (selector.ChildCount, selector.parent, action.parent));

        static string Message(System.Action act) => Assert.Throws<InvalidOperationException>(act).Message;
    }

    [Fact]
    public void An_action_survives_each_of_its_forms()
    {
        var action = new Action();
        action.SetScript(typeof(LuaKZBattleAction).FullName!, "Battle.cs", null);
        action.methodName = "SelectTargetByHpPercent";
        action.SetParameter("hpPercent", 0.5f);
        // The method has no parameter of this name, so the value is dropped with an error and must
        // not appear in any of the forms.
        action.SetParameter("nothing", 1);
        Assert.Equal(["bt null parameter ? "], _game.Errors);

        var record = new PBBTAction();
        var element = new System.Xml.Linq.XElement("action");
        var table = new Dictionary<string, object?>();
        action.Serialize(record);
        action.Serialize(element);
        action.Serialize(table);
        var copies = new[] { new Action(), new Action(), new Action() };
        copies[0].Deserialize(record);
        copies[1].Deserialize(element);
        copies[2].Deserialize(table);
        foreach (var copy in copies)
        {
            // Each copy is written back to the protobuf form, so one comparison serves all three.
            // The text includes the type of each parameter, so a float that came back as a string
            // would be noticed even if it looked the same.
            var again = new PBBTAction();
            copy.Serialize(again);
            Assert.Equal(Text(record), Text(again));
        }

        static string Text(PBBTAction call)
        {
            var parameters = call.parameters.Select(p => $"{p.key}:{p.type}={p.value}");
            return $"{call.script} {call.scriptPath} {call.method} {call.actionSig} {string.Join(' ', parameters)}";
        }
    }
}
