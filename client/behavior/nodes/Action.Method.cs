/*
 * Keeps what an action calls: script class, method name, reflected method and parameter values.
 * SetScript comes before methodName, since the method is looked up in the current class and a
 * change of class clears the name. Reflection fills in the parameters unless a record has already
 * given them, and attributes on the method supply the descriptions. Tick caches the values in
 * invokeParameters, so code that changes a value here must also set that array to null.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;

namespace GNBehaviorTree;

// The method that the action calls, as an editor describes it.
public sealed partial class Action
{
    readonly Dictionary<string, ActionParameter> _parameters = [];
    /// <summary>
    /// Holds the keys in the order of the method's parameters or of the record. Tick lines up the
    /// arguments by it, because a dictionary promises no order.
    /// </summary>
    readonly List<string> _parameterKeys = [];
    readonly Dictionary<string, Type> _inputs = [], _outputs = [];

    string? _methodName;
    /// <summary>
    /// -1 until a signature is computed or read from a record. Only 0 lets an unforced
    /// InitMethodSig compute one.
    /// </summary>
    int _nMethodSig = -1;
    bool _initParamsForMethod, _isSigComputed;
    MethodInfo? _methodInfo;

    /// <summary>The value of one parameter.</summary>
    public sealed class ActionParameter
    {
        public Type Type { get; set; } = typeof(object);
        public object? Value { get; set; }
    }

    /// <summary>Only kept.</summary>
    public EngineObject? scriptInstance { get; private set; }

    public string? SavedClass => _scriptClass;
    public string? ScriptPath => _scriptPath;
    public bool HasScript => _scriptClass != "";

    /// <summary>Another name drops the parameters and computes the signature of the method that it names now.</summary>
    public string? methodName
    {
        get => _methodName;
        set
        {
            if (value == _methodName) return;
            _methodName = value;
            _parameters.Clear();
            _parameterKeys.Clear();
            _inputs.Clear();
            _outputs.Clear();
            invokeParameters = null;
            _initParamsForMethod = false;
            _methodInfo = null;
            // Runs last, because it reads methodInfo, which must no longer return the method of
            // the old name.
            InitMethodSig(isForce: true);
        }
    }

    /// <summary>Null without a class, without a method name, or when one of them can't be found.</summary>
    public MethodInfo? methodInfo
    {
        get
        {
            if (string.IsNullOrEmpty(_scriptClass) || _methodName is null) return null;
            if (_methodInfo is not null) return _methodInfo;
            // GetMethod sees public methods only and throws when the name is overloaded. A method
            // that isn't found isn't cached, so the next read searches again.
            if (ActionLibrary.Find(_scriptClass) is { } type) return _methodInfo = type.GetMethod(_methodName);
            Log.Warning($"Could not find the class {_scriptClass} associated with the action");
            return null;
        }
    }

    /// <summary>By their names. What the records gave is kept.</summary>
    public Dictionary<string, ActionParameter> Parameters
    {
        get
        {
            if (!_initParamsForMethod) DeriveParameters();
            // Reading has an effect here: without a method the stored parameters are dropped, and
            // the cleared flag lets a later read derive them anew.
            if (methodInfo is null)
            {
                _initParamsForMethod = false;
                _parameters.Clear();
                _parameterKeys.Clear();
            }
            return _parameters;
        }
    }

    /// <summary>The lines by which the method describes itself.</summary>
    public string ActionInfo => string.Join('\n', Marks<ActionInfoAttribute>().Select(static mark => mark.info));

    /// <summary>What the method expects on the blackboard.</summary>
    public Dictionary<string, Type> Inputs => Refill(_inputs, Marks<ExpectsAttribute>().Select(static mark => (mark.inputKey, mark.inputType)));

    /// <summary>What the method leaves on the blackboard.</summary>
    public Dictionary<string, Type> Outputs => Refill(_outputs, Marks<OutputsAttribute>().Select(static mark => (mark.outputKey, mark.outputType)));

    /// <summary>
    /// Two marks for one parameter make ToDictionary throw, whereas Refill lets the later mark win.
    /// </summary>
    public Dictionary<string, string> ParamInfo => Marks<ParamInfoAttribute>().ToDictionary(static mark => mark.param, static mark => mark.info);

    public void SetScript(string scriptClass, string scriptPath, EngineObject? newScriptInstance)
    {
        // The setter also drops the cached method, which belongs to the old class.
        if (scriptClass != _scriptClass) methodName = null;
        _scriptClass = scriptClass;
        _scriptPath = scriptPath;
        scriptInstance = newScriptInstance;
    }

    public void SetParameter(string paramName, object? paramVal)
    {
        if (!Parameters.TryGetValue(paramName, out var parameter))
        {
            Log.Error("bt null parameter ? ");
            return;
        }
        // Compares references, so a boxed 5 over another boxed 5 still counts as a change.
        if (ReferenceEquals(parameter.Value, paramVal)) return;
        parameter.Value = paramVal;
        invokeParameters = null;
    }

    /// <param name="isForce">Otherwise only a signature of 0 is computed, and only once.</param>
    public void InitMethodSig(bool isForce)
    {
        if (!isForce && (_isSigComputed || _nMethodSig != 0)) return;
        _nMethodSig = BTUtils.GenMethodSig(methodInfo);
        _isSigComputed = true;
    }

    void DeriveParameters()
    {
        if (methodInfo is not { } method) return;
        _initParamsForMethod = true;
        // Values that came from a record are kept and not overwritten by defaults.
        if (_parameters.Count > 0) return;
        foreach (var parameter in method.GetParameters())
        {
            var type = parameter.ParameterType;
            // A value type starts at its default, such as 0 for int, and a reference type at null.
            _parameters[parameter.Name!] = new() { Type = type, Value = type.IsValueType ? Activator.CreateInstance(type) : null };
            _parameterKeys.Add(parameter.Name!);
        }
    }

    IEnumerable<T> Marks<T>() where T : Attribute => methodInfo?.GetCustomAttributes<T>() ?? [];

    static Dictionary<string, Type> Refill(Dictionary<string, Type> map, IEnumerable<(string Key, Type Type)> entries)
    {
        map.Clear();
        foreach (var (key, type) in entries) map[key] = type;
        return map;
    }
}
