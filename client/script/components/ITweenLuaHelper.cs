using System;
using System.Collections.Generic;
using Engine;
using KZ;

/// <summary>Tween presets that are stored in a template. A script starts one by its index, from 0, on any object.</summary>
public sealed class ITweenLuaHelper : ScriptComponent
{
    public List<ItweenData> datas = [];

    public void TickValue(SceneObject go, int i, Action<float>? update, Action? finish) =>
        ITweenHelper.TickValue(go, datas[i].time, datas[i].from, datas[i].to, update, finish);

    public void MoveTo(SceneObject go, int i, Action? callback) => Move(go, datas[i], datas[i].target, datas[i].islocal, callback);

    /// <summary>Moves from the preset's fromObj to its targetObj, always in world space.</summary>
    public void MoveToFromPoint(SceneObject go, int i, Action? callback)
    {
        var preset = datas[i];
        if (preset.targetObj == null) throw new InvalidOperationException($"Tween preset {i} of {Name} has no targetObj");
        if (preset.fromObj != null) go.Transform.Position = preset.fromObj.Position;
        Move(go, preset, preset.targetObj.Position, local: false, callback);
    }

    static void Move(SceneObject go, ItweenData preset, Vector3 to, bool local, Action? callback) =>
        ITweenHelper.MoveTo(go, to.x, to.y, to.z, preset.time, callback, Ease.Linear, preset.name, local);
}
