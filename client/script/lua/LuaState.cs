using System;
using System.Runtime.CompilerServices;
using Engine;
using static Scripting.LuaApi;

namespace Scripting;

/// <summary>One Lua virtual machine, usable only on the thread that created it. It equals null once it is disposed.</summary>
public sealed partial class LuaState : IDisposable
{
    readonly int _thread = Environment.CurrentManagedThreadId;
    readonly LuaTable _globals;
    LuaFunction? _updatePump, _latePump;

    /// <summary>Opens the standard libraries, and moves Lua's default search paths to <see cref="LuaFiles"/>.</summary>
    public LuaState()
    {
        _running = Pointer = luaL_newstate();
        if (Pointer == 0) throw new LuaException("not enough memory for a Lua state");
        luaL_openlibs(Pointer);
        var stack = Stack;
        PushChunk(stack, BaseScripts.Read("Border.lua"), "=Border.lua");
        stack.Call(0, 1);
        Border = new(stack);
        stack.RawGet(-1, "link"u8);
        Link = new(stack, -1);
        _globals = new(stack, LuaApi.Globals);
        Values = new(stack);
        Objects = new(stack);
        Types = new(stack);
        stack.Top = 0;
        Globals = new(_globals, "");
        OfferBasics();
        TakeSearchPaths();
    }

    /// <summary>The native state; 0 once it is closed.</summary>
    public nint Pointer { get; private set; }

    /// <summary>How many host objects the scripts hold.</summary>
    public int ObjectCount => Objects.Count;

    /// <summary>The bytes that Lua has allocated.</summary>
    public long Memory
    {
        get
        {
            const int kilobytes = 3, rest = 4;
            using var visit = Visit();
            return lua_gc(visit.Stack.L, kilobytes, 0) * 1024L + lua_gc(visit.Stack.L, rest, 0);
        }
    }

    internal bool IsOpen { get; private set; } = true;
    internal Border Border { get; }

    /// <summary>The table that the base files know as HostLink.</summary>
    internal LuaTable Link { get; }

    internal ValueTables Values { get; }
    internal ObjectTable Objects { get; }
    internal BoundTypes Types { get; }
    internal ScriptDelegates Delegates { get; } = new();
    internal LuaScope Globals { get; }

    /// <summary>Raised when the state has ended, after which its references and delegates do nothing.</summary>
    internal event Action? Ended;

    public object? this[string global]
    {
        get => _globals[global];
        set => _globals[global] = value;
    }

    public static bool operator ==(LuaState? a, LuaState? b) => ReferenceEquals(a, b) || (IsNone(a) && IsNone(b));

    public static bool operator !=(LuaState? a, LuaState? b) => !(a == b);

    public override bool Equals(object? other) => ReferenceEquals(this, other);

    public override int GetHashCode() => base.GetHashCode();

    /// <summary>Call after the start script. Picks up what the base scripts have defined, and removes what only they may use.</summary>
    public void Start()
    {
        _updatePump = Link.GetFunction("UpdatePump");
        _latePump = Link.GetFunction("LatePump");
        using var visit = Visit();
        Values.Link(visit.Stack);
        visit.Stack.PushKept(Border.Finish);
        visit.Call(results: 0);
    }

    public LuaFunction? GetFunction(string dottedName, bool logMiss = true)
    {
        var function = Find<LuaFunction>(dottedName, LuaType.Function);
        if (function == null && logMiss) Log.Line($"Lua function {dottedName} not exists");
        return function;
    }

    public LuaTable? GetTable(string dottedName) => Find<LuaTable>(dottedName, LuaType.Table);

    public LuaTable NewTable()
    {
        using var visit = Visit();
        visit.Stack.NewTable();
        return new(visit.Stack, -1);
    }

    /// <summary>
    /// Runs the functions of <c>Frame.Add</c>. Returns 0 and leaves one value on the stack; after an error it returns another status and
    /// leaves the error's text above that value.
    /// </summary>
    public int UpdatePump(float delta, float unscaledDelta) => Pump(_updatePump, delta, unscaledDelta);

    /// <summary>The same for <c>Frame.AddLate</c>.</summary>
    public int LatePump() => Pump(_latePump, Time.Delta, Time.RealDelta);

    public string ToText(int index)
    {
        RequireOpen();
        return Stack.ToText(index);
    }

    /// <summary>Does nothing when the state has ended, which can happen during a pump.</summary>
    public void Pop(int count)
    {
        if (!IsOpen) return;
        RequireOpen();
        Stack.Pop(Math.Clamp(count, 0, Stack.Top));
    }

    /// <summary>
    /// Ends the state. When called from inside a script, the native state is closed after the outermost call has returned.
    /// </summary>
    public void Dispose()
    {
        if (!IsOpen) return;
        RequireOpen();
        IsOpen = false;
        if (_visits == 0) Close();
        Ended?.Invoke();
        Ended = null;
    }

    static bool IsNone(LuaState? state) => ReferenceEquals(state, null) || !state.IsOpen;

    void Close()
    {
        lua_close(Pointer);
        Pointer = _running = 0;
        ForgetHostFunctions();
        // Dead references may be held for ever and keep this object alive, so it must not hold on to anything.
        Objects.Clear();
        Types.Clear();
        Delegates.Clear();
    }

    T? Find<T>(string dottedName, LuaType type) where T : LuaReference
    {
        using var visit = Visit();
        visit.Stack.PushKept(Border.Find);
        visit.Stack.Push(dottedName);
        return visit.Call(results: 1) && visit.Stack.TypeAt(-1) == type ? visit.Result<T>() : null;
    }

    int Pump(LuaFunction? pump, float delta, float unscaledDelta)
    {
        const int runError = 2;
        var error = pump == null ? null : pump.Invoke<string, float, float>(delta, unscaledDelta);
        if (!IsOpen)
        {
            // The stack is gone, so the caller can't read the error from it.
            if (error != null && ErrorFrom(error) is { } unheard) Log.Exception(unheard);
            return 0;
        }
        RequireOpen();
        Stack.PushNil();
        if (error == null) return 0;
        Stack.Push(error);
        return runError;
    }

    void OfferBasics()
    {
        Link["Print"] = NewFunction(static stack =>
        {
            Log.Line(stack.Get<string>(1));
            return 0;
        });
        Link["Quit"] = NewFunction(static _ =>
        {
            Application.Quit();
            return 0;
        });
        Link["RequireRoom"] = NewFunction(static _ =>
            RuntimeHelpers.TryEnsureSufficientExecutionStack() ? 0 : throw new LuaException("stack overflow"));
        Link["Type"] = NewFunction(static stack =>
        {
            stack.State.Types.PushTableOf(stack, ValueTables.TypeNamed(stack.Get<string>(1)));
            return 1;
        });
        this["Exists"] = NewFunction(static stack =>
        {
            stack.Push(stack.TypeAt(1) > LuaType.Nil && !stack.State.Objects.IsDestroyed(stack, 1));
            return 1;
        });
    }

    void TakeSearchPaths()
    {
        using var package = GetTable("package")!;
        foreach (var pattern in package.Get<string>("path")!.Split(';', StringSplitOptions.RemoveEmptyEntries))
            LuaFiles.Instance.AddSearchPath(pattern.Replace('\\', '/'));
        package["path"] = package["cpath"] = "";
    }
}
