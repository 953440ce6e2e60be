using Engine;
using Scripting;

namespace KZ;

/// <summary>Passes the contacts of its object on to the methods of a script's table.</summary>
public sealed class KZLuaEntity : ScriptComponent, ITriggerEnter, ITriggerLeave, ICollisionBegin, ICollisionEnd
{
    LuaTable? _luaTable;
    LuaFunction? _OnTriggerEnter, _OnTriggerExit, _OnCollisionEnter, _OnCollisionExit;

    /// <summary>The four methods are looked up now, not at each contact. Any of them may be missing.</summary>
    public void SetLuaTable(LuaTable? t)
    {
        if (t == null) return;
        (_luaTable, _OnTriggerEnter, _OnTriggerExit, _OnCollisionEnter, _OnCollisionExit) =
            (t, t.GetFunction("OnTriggerEnter"), t.GetFunction("OnTriggerExit"), t.GetFunction("OnCollisionEnter"), t.GetFunction("OnCollisionExit"));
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
