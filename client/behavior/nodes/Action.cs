/*
 * Runs one method of a library object per tick. GetOrCreateLibray finds or makes the library for
 * the script class and tree, either ahead of time through OnReadyTick or on the first Tick. Tick
 * then hands the library, the method signature and the arguments to the delegate in
 * BehaviorTreeAccelerator.DefaultActionCall. Deserialize has to come before the first lookup,
 * since the library's key is built once from the class and then kept.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace GNBehaviorTree;

/// <summary>A leaf that calls a method of an <see cref="ActionLibrary"/>.</summary>
public sealed partial class Action : Node
{
    /// <summary>Only for the editor.</summary>
    public string ShowParamName = "", ActionDescription = "";

    string? _scriptClass, _scriptPath, actionLibID;
    object?[]? invokeParameters;
    ActionLibrary? _lib;

    /// <summary>
    /// Static initializers run before this body, so the dictionary already exists when its Clear is
    /// bound to the event.
    /// </summary>
    static Action() => Game.Ended += ActionLibraries.Clear;

    /// <summary>The libraries in use. The actions of one class in one tree share one.</summary>
    public static Dictionary<string, ActionLibrary> ActionLibraries { get; } = [];

    /// <summary>
    /// Throws instead of giving an empty list, so a walk over the tree has to check ChildCount
    /// first.
    /// </summary>
    public override List<Node?> Children => throw NoChildren();
    public override int ChildCount => 0;

    /// <summary>
    /// An action that already holds its library goes on with it; only the next lookup makes a new
    /// one.
    /// </summary>
    public static void ResetActionLibray(string key) => ActionLibraries.Remove(key);

    public static void ClearActionsCache() => ActionLibraries.Clear();

    public override string GetTypeString() => "Action";

    public override BTType GetBType() => BTType.BT_action;

    public override bool ContainsChild(Node child) => throw NoChildren();

    public override void ConnectChild(Node child) => throw NoChildren();

    public override void DisconnectChild(Node child) => throw NoChildren();

    public void OnReadyTick(SceneObject? agent, Context context) => GetOrCreateLibray(agent, context);

    /// <summary>Null when the class isn't there or isn't a library.</summary>
    public ActionLibrary? GetOrCreateLibray(SceneObject? agent, Context context)
    {
        var tree = behaviorTree!;
        // Class "Foo" in a tree with the id 12 gives "Foo-12", so two trees don't share a library.
        actionLibID ??= $"{_scriptClass}-{tree.InstanceId}";
        // A library made for another context isn't reused here: a new one takes its place under
        // the same key.
        if (ActionLibraries.TryGetValue(actionLibID, out var known) && known.context == context) return _lib = known;
        if (ActionLibrary.Find(_scriptClass) is not { } type)
        {
            Log.Warning("An action node does not have an associated ActionLibrary");
            return null;
        }
        _lib = (ActionLibrary)Activator.CreateInstance(type)!;
        _lib.agent = agent;
        _lib.context = context;
        _lib.btAssetInstanceGuid = tree.btAssetInstanceGuid;
        // Comes after the assignments, so that Init finds the agent, the context and the id in
        // place.
        _lib.Init();
        tree.LibraryIds.Add(actionLibID);
        return ActionLibraries[actionLibID] = _lib;
    }

    /// <summary>Reads the call as it is stored, its signature included.</summary>
    public void Deserialize(PBBTAction record)
    {
        // Sets the fields and not methodName, whose setter would replace the stored signature by a
        // computed one.
        _scriptClass = record.script;
        _scriptPath = record.scriptPath;
        _methodName = record.method;
        _nMethodSig = record.actionSig;
        if (_nMethodSig == 0) Log.Error($"{_methodName} sig is 0 ");
        if (string.IsNullOrEmpty(_methodName) || record.parameters.Count == 0) return;

        _parameters.Clear();
        _parameterKeys.Clear();
        foreach (var stored in record.parameters)
        {
            var type = ParameterText.TypeNamed(stored.type);
            string key = stored.key ?? "";
            // A repeated key keeps its first place in the call and takes the last value.
            if (!_parameters.ContainsKey(key)) _parameterKeys.Add(key);
            _parameters[key] = new() { Type = type, Value = ParameterText.Parse(stored.value, type) };
        }
    }

    public override Status Tick(SceneObject? agent, Context context)
    {
        if (_lib is null && GetOrCreateLibray(agent, context) is null) return Status.Error;
        // The library is shared, so the first action ticked with a new context switches it for the
        // others too, and Init runs once for that switch.
        if (_lib!.context != context)
        {
            _lib.context = context;
            _lib.Init();
        }
        if (string.IsNullOrEmpty(_methodName))
        {
            Log.Warning("An action node does not have an associated ActionLibrary method");
            return Status.Error;
        }
        if (BehaviorTreeAccelerator.DefaultActionCall is not { } call)
        {
            Log.Error("no generated implement!");
            return Status.Error;
        }
        // Kept between ticks until SetParameter or another method name clears it.
        invokeParameters ??= [.. _parameterKeys.Select(key => _parameters[key].Value)];
        return call(_lib, _nMethodSig, GUID ?? "", invokeParameters);
    }

    InvalidOperationException NoChildren() => new($"{this} cannot have child connections");
}
