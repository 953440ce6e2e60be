using System;
using Engine;

namespace KZ;

public sealed partial class KZElementGenerator
{
    const string EmptyName = "EmptyPrefab";
    const float BodySize = 0.05f;

    /// <summary>An element can fall, but neither slide nor turn.</summary>
    const BodyConstraints OnlyFalling = BodyConstraints.PositionX | BodyConstraints.PositionZ
        | BodyConstraints.RotationX | BodyConstraints.RotationY | BodyConstraints.RotationZ;

    /// <summary>Builds the element, whether the point is free or not.</summary>
    public void CreateElementAtPoint(SDLevelEvent row, KZElementPoint point)
    {
        point.iTransmitFlag = row.TransmitID;
        point.bOccupied = true;

        var holder = KZEntityMgr.getInstance.CreateObject();
        holder.Name = $"{row.ID} {point}";
        holder.Transform.Position = point.vPosition;
        AddModel(row, holder);

        holder.Add<BoxCollider>().Size = new(BodySize, BodySize, BodySize);
        var body = holder.Add<Body>();
        body.UseGravity = row.UseGravity > 0;
        body.Constraints = OnlyFalling;
        holder.Add<KZElement>().InitEvent(row, point);

        if (SDHelper.GetSDIsZeroString(row.MutexGroup)) return;
        _floorMutexDic.TryAdd(point.iFloorIndex, []);
        _floorMutexDic[point.iFloorIndex].UnionWith(ConvertHelper.AToStrArray(row.MutexGroup));
    }

    /// <summary>The row's own template, or else the figure that it names. What can't be loaded is replaced by the empty element.</summary>
    void AddModel(SDLevelEvent row, SceneObject holder)
    {
        string path = FindTemplate(row, out var figure);
        var template = path == "" ? null : LoadTemplate(path);
        string name = template ? Utils.PureFileName(path) : EmptyName;
        if (!template)
        {
            figure = null;
            int id = (int)UITypes._LEVELEVENT_EMPTYELEMENT;
            if (SDUIList.GetElement(id).OrLog(id) is { } empty) template = LoadTemplate(empty.PrefabPath);
        }

        var model = template ? SceneObject.Copy(template) : new SceneObject();
        model.Name = name;
        model.Transform.SetParent(holder.Transform, keepWorld: false);
        if (figure is null) return;
        try
        {
            PlaceFigure(model.Transform, figure);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            Logger.LogErr($"{nameof(SDCharacterEventModel)} {row.CharacterEventModelID}: {fault.Message}");
        }
        PlayFigure(model, figure);
        MakeTrigger(model, figure.ColliderScale);
    }

    SceneObject? LoadTemplate(string path)
    {
        var template = CharacterModels.LoadTemplate(path);
        if (template) _heldTemplates.Add(path);
        return template;
    }

    /// <summary>The path of the row's own template, or of the figure that it names; empty when it has neither.</summary>
    static string FindTemplate(SDLevelEvent row, out SDCharacterEventModel? figure)
    {
        figure = null;
        string path = row.PrefabPath;
        if (SDHelper.GetSDIsZeroString(path) && row.CharacterEventModelID > 0)
        {
            figure = SDCharacterEventModel.GetElement(row.CharacterEventModelID).OrLog(row.CharacterEventModelID);
            path = figure?.PrefabPath ?? "";
        }
        return SDHelper.GetSDIsZeroString(path) ? "" : path;
    }

    static void PlaceFigure(Transform model, SDCharacterEventModel figure)
    {
        if (ConvertHelper.AToFloatArray(figure.Scale) is not [var x, var y, var z]) return;
        model.LocalScale = new(x, y, z);
        if (ConvertHelper.AToFloatArray(figure.Offset) is [var right, var up, var forward]) model.LocalPosition = new(right, up, forward);
        if (ConvertHelper.AToFloatArray(figure.Rotate) is [var aboutX, var aboutY, var aboutZ])
            model.LocalEulerAngles = new(aboutX, aboutY, aboutZ);
    }

    static void PlayFigure(SceneObject model, SDCharacterEventModel figure)
    {
        var animator = model.GetBelow<Animator>(inactive: true);
        if (!animator) return;
        animator.Enabled = true;
        animator.Play(figure.AnimationName);
    }

    /// <summary>
    /// Turns a figure's capsule into the zone in which it notices the hero. Its body is destroyed at once: the capsule then belongs to the
    /// element's, and the figure doesn't sink for a step.
    /// </summary>
    static void MakeTrigger(SceneObject model, float radius)
    {
        var body = model.GetBelow<Body>(inactive: true);
        if (!body) return;
        var capsule = body.Get<CapsuleCollider>();
        if (capsule)
        {
            capsule.Radius = radius;
            capsule.IsTrigger = true;
        }
        SceneObject.DestroyNow(body);
    }
}
