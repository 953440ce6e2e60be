using System;
using Scripting;

namespace KZ;

/// <summary>
/// A cell that is drawn by an instance of a script module, named by the <see cref="UILuaView"/> on the same object.
/// Without a module it is a plain cell. The instance is kept when the cell is recycled.
/// </summary>
public sealed class UILuaCell : UIBaseCell
{
    LuaTable? _luaTable;
    LuaFunction? _OnInit, _UpdateView, _OnRecycle, _OnDestroy, _ClearResource;

    public LuaTable? GetLuaTable() => _luaTable;

    public override void OnRecycle()
    {
        _ClearResource.SafeCall(_luaTable);
        _OnRecycle.SafeCall(_luaTable);
    }

    protected override void OnPreInit()
    {
        var view = Get<UILuaView>();
        if (!view || string.IsNullOrEmpty(view.uiName)) return;
        var instance = _luaTable = ScriptView.New(view.uiName, Object);
        if (instance == null) return;
        _OnInit = instance["OnInit"] as LuaFunction;
        _UpdateView = instance["UpdateView"] as LuaFunction;
        _OnRecycle = instance["OnRecycle"] as LuaFunction;
        _OnDestroy = instance["OnDestroy"] as LuaFunction;
        _ClearResource = instance["ClearResource"] as LuaFunction;
    }

    protected override void OnInit() => _OnInit.SafeCall(_luaTable);

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_luaTable == null || data is null) return;
        _luaTable.Set("index", index);
        _luaTable.Set("data", data);
        _UpdateView.SafeCall(_luaTable);
    }

    protected override void DestroyStep()
    {
        try
        {
            _ClearResource.SafeCall(_luaTable);
            _OnDestroy.SafeCall(_luaTable);
        }
        finally
        {
            // A long list destroys hundreds of cells at each rebuild, so their Lua references don't wait for the garbage collector.
            foreach (var held in (ReadOnlySpan<LuaReference?>)[_luaTable, _OnInit, _UpdateView, _OnRecycle, _OnDestroy, _ClearResource])
                if (held != null) held.Dispose();
        }
    }
}
