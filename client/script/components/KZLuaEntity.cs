using Engine;
using Scripting;

namespace KZ;

/// <summary>Forwards its object's trigger and collision events to the methods of a script's table.</summary>
public sealed class KZLuaEntity : ScriptComponent, ITriggerEnter, ITriggerLeave, ICollisionBegin, ICollisionEnd
{
    LuaTable? _luaTable;
    LuaFunction? _OnTriggerEnter, _OnTriggerExit, _OnCollisionEnter, _OnCollisionExit;

    /// <summary>The four methods are looked up now, not at each contact. Any of them may be missing.</summary>
    public void SetLuaTable(LuaTable? t)
    {
        if (t == null) return;
        // A field that isn't a function throws, so all are looked up before any is stored.
        var triggerEnter = t.GetFunction("OnTriggerEnter");
        var triggerExit = t.GetFunction("OnTriggerExit");
        var collisionEnter = t.GetFunction("OnCollisionEnter");
        var collisionExit = t.GetFunction("OnCollisionExit");
        _luaTable = t;
        _OnTriggerEnter = triggerEnter;
        _OnTriggerExit = triggerExit;
        _OnCollisionEnter = collisionEnter;
        _OnCollisionExit = collisionExit;
    }

    protected override void DestroyStep()
    {
        _luaTable = null;
        _OnTriggerEnter = _OnTriggerExit = _OnCollisionEnter = _OnCollisionExit = null;
    }

    void ITriggerEnter.OnTriggerEnter(Collider other) => _OnTriggerEnter.SafeCall(_luaTable, other);

    void ITriggerLeave.OnTriggerLeave(Collider other) => _OnTriggerExit.SafeCall(_luaTable, other);

    void ICollisionBegin.OnCollisionBegin(Collision collision) => _OnCollisionEnter.SafeCall(_luaTable, collision);

    void ICollisionEnd.OnCollisionEnd(Collision collision) => _OnCollisionExit.SafeCall(_luaTable, collision);
}
