using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Keeps the live composite effects and the parent object of their parts. Game states and tickers tick it.</summary>
public sealed class KZGameEffectMgr : SingletonPtr<KZGameEffectMgr>
{
    /// <summary>The canvas that UI effects are put on.</summary>
    public Canvas? m_pCurCanvas;

    /// <summary>In the order of their creation.</summary>
    readonly LinkedList<KZGameCompositeEffect> _mEffects = [];

    SceneObject? _root, _pReelObj;

    /// <summary>The newest unbound UI element of each trigger id, so that a cutscene can dismiss it.</summary>
    public Dictionary<string, SceneObject> LivedUIEffects { get; } = [];

    /// <summary>The camera effects that are playing; the camera manager's moving flag is set while there is one.</summary>
    internal HashSet<KZGameCameraEffect> CameraEffects { get; } = [];

    protected override void OnInit() => ConfirmRoot();

    /// <summary>Recreates the root when it was destroyed with its scene.</summary>
    public void ConfirmRoot()
    {
        if (!_root) _root = new SceneObject("KZEntityEffect");
    }

    /// <summary>An empty object below the root, for one effect.</summary>
    public SceneObject CreateEffectObj()
    {
        ConfirmRoot();
        var made = new SceneObject();
        made.Transform.SetParent(_root!.Transform);
        return made;
    }

    public SceneObject GetOrCreateReelObj()
    {
        if (_pReelObj) return _pReelObj;
        _pReelObj = CreateEffectObj();
        _pReelObj.Name = "Reel_Holder";
        return _pReelObj;
    }

    public void AddEffectInst(KZGameCompositeEffect composite) => _mEffects.AddLast(composite);

    /// <summary>The oldest live composite with that id, or null.</summary>
    public KZGameCompositeEffect? GetEffectInst(int effectInstID)
    {
        foreach (var composite in _mEffects)
            if (composite.InstID == effectInstID) return composite;
        return null;
    }

    /// <summary>The live composites, to be handed to <see cref="EndAllBut"/> later.</summary>
    internal HashSet<KZGameCompositeEffect> GetLive() => [.. _mEffects];

    /// <summary>Destroys all other effects, also those that are still delayed.</summary>
    internal void EndAllBut(HashSet<KZGameCompositeEffect> kept)
    {
        KZGameEffectTriggerPlayer.getInstance.DropAllBut(kept);
        var next = _mEffects.First;
        while (next is { } node)
        {
            next = node.Next;
            if (kept.Contains(node.Value)) continue;
            node.Value.DiscardParts();
            _mEffects.Remove(node);
        }
    }

    public void TickEffectInsts(float dt)
    {
        var next = _mEffects.First;
        while (next is { } node)
        {
            next = node.Next;
            var composite = node.Value;
            composite.TickInnerEffects(dt);
            if (!composite.HasDely && composite.EffectsCount == 0) _mEffects.Remove(node);
        }
    }
}
