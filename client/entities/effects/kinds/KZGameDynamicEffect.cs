using Engine;
using Engine.UI;
using static KZ.KZGameEffect.KZGameEffectBindType;

namespace KZ;

/// <summary>
/// Shows a template that isn't a child of the effect's object: a UI element such as a floating number, or a scene object such as a buff's
/// mark. It can follow a node of its holder. The row's moves act on the effect's own, empty object, so they only delay its end.
/// </summary>
public sealed class KZGameDynamicEffect : KZGameEffect
{
    /// <summary>The values of the column <c>ResType</c>.</summary>
    public enum KZGameDynamicType
    {
        _E_DYNAMIC_TEXT = 1,
        _E_SPRITE_EFFECT = 2,
    }

    SDDynamicEffect? _pSd;

    /// <summary>The copy of the template, bound to a node or not.</summary>
    SceneObject? _pPrefabIns;

    Transform? _pBindTransform;
    bool _isCleared;

    bool IsUI => _pSd?.ResType == (int)KZGameDynamicType._E_DYNAMIC_TEXT;

    public override void OnStart()
    {
        base.OnStart();
        var row = _pSd = Require(SDDynamicEffect.GetElement(SDDataID));
        Logger.LogDetail("{0} is loading ", row.ResPath);
        var isBound = row.BindWay != (int)_E_EFFECT_ATTACH_NONE;
        if (isBound) _pBindTransform = RequireNode(row.BindWay, row.BindNodeName);

        var instance = _pPrefabIns = Instantiate(row.ResPath);
        var settings = instance.Get<KZGameEffectCtx>();
        if (settings) m_fLength = settings.EffectLength;

        if (isBound && IsUI) ShowBoundUI(instance, row);
        else if (isBound) ShowInScene(instance);
        else if (IsUI) ShowCentredUI(instance);
        AddMoveAttrs(row.MoveAttrs, null);
        Logger.LogDetail("KZGameDynamicText is started");
    }

    public override void Tick(float dt)
    {
        base.Tick(dt);
        if (!IsHasMoveAttrs && HasSelfDestroy() && m_fLength > 0 && m_fLength <= m_fElapsed) IsDoSelfDestroy = true;
        if (_pSd?.BindWay != (int)_E_EFFECT_BIND_UPDATE) return;
        if (!_pBindTransform) throw new HolderDestroyedException();
        if (_pPrefabIns) PlaceAtNode(_pPrefabIns.Transform);
    }

    public override bool IsEffectFinished() => _isCleared || !HasSelfDestroy() && m_fElapsed >= m_fLength;

    public override bool HasSelfDestroy() => _isCleared || _pSd?.IsAutoDestroy == 1;

    public override float CurEffectPercent() => ElapsedShare;

    public override void OnClear()
    {
        Logger.LogDetail("KZGameDynamicText is destroyed {0}", SDDataID);

        // Compared by reference: destroyed objects all equal each other, and the entry may be a newer effect's.
        var registered = KZGameEffectMgr.getInstance.LivedUIEffects;
        if (registered.TryGetValue(EffectTriggerId, out var entry) && ReferenceEquals(entry, _pPrefabIns))
            registered.Remove(EffectTriggerId);
        SceneObject.Destroy(_pPrefabIns);
        _pSd = null;
        _isCleared = true;
    }

    void ShowBoundUI(SceneObject instance, SDDynamicEffect row)
    {
        if (row.InitStrategy == 1) PutOnCanvas(instance);
        var label = instance.GetBelow<Label>();
        if (label && eContext!.GetParam(row.ResParamKey) is { } value) label.Text = ConvertHelper.OToS(value);
        PlaceAtNode(instance.Transform);
    }

    void ShowInScene(SceneObject instance)
    {
        var root = KZEntityMgr.getInstance.GetRoot;
        if (root) instance.Transform.SetParent(root.Transform);
        instance.Transform.LocalScale = Vector3.One;
        instance.Transform.LocalRotation = Quaternion.Identity;
        PlaceAtNode(instance.Transform);
    }

    void ShowCentredUI(SceneObject instance)
    {
        PutOnCanvas(instance);
        KZGameEffectMgr.getInstance.LivedUIEffects[EffectTriggerId] = instance;
        instance.Transform.LocalScale = Vector3.One;
        var rect = instance.Get<RectTransform>();
        if (!rect) return;
        rect.AnchorMin = rect.AnchorMax = new(0.5f, 0.5f);
        rect.AnchoredPosition = Vector2.Zero;
    }

    static void PutOnCanvas(SceneObject instance)
    {
        var canvas = KZGameEffectMgr.getInstance.m_pCurCanvas;
        if (!canvas) throw new EffectDataException("there is no canvas to show it on");
        instance.Transform.SetParent(canvas.Transform, keepWorld: false);
    }

    void PlaceAtNode(Transform instance)
    {
        var position = _pBindTransform!.Position;
        if (IsUI)
        {
            var onScreen = KZCameraManager.getInstance.CastWorldToUIPos(position);
            position = new(onScreen.x, onScreen.y, 0);
            instance.LocalScale = Vector3.One;
        }
        instance.Position = position;
    }
}
