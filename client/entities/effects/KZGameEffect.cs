using System;
using Engine;

namespace KZ;

/// <summary>
/// One playing part of a <see cref="KZGameCompositeEffect"/>, on its own object. Its creator sets the row id and the context
/// right after adding it, so the kinds read them in <see cref="OnStart"/>.
/// </summary>
public abstract partial class KZGameEffect : ScriptComponent
{
    /// <summary>The values of the column <c>BindWay</c>.</summary>
    public enum KZGameEffectBindType
    {
        _E_EFFECT_ATTACH_NONE = 0,
        _E_EFFECT_ATTACH_ROOT = 1,
        _E_EFFECT_ATTACH_SPECIFY = 2,

        /// <summary>At the named node, which a dynamic effect follows.</summary>
        _E_EFFECT_BIND_UPDATE = 3,
    }

    protected float m_fStart, m_fElapsed;

    /// <summary>In seconds; 0 while it isn't known.</summary>
    protected float m_fLength;

    bool m_bIsStarted;

    public int InstID { get; private set; }
    public string EffectTriggerId { get; set; } = "";

    /// <summary>The id of its row in the table of its kind.</summary>
    public string SDDataID { get; set; } = "";

    public KZGameEffectParameter? eContext { get; set; }

    /// <summary>Set by its owner to have it ended at the next tick.</summary>
    public bool IsSourceTriggerExpired { get; set; }

    /// <summary>Set by its own tick to be ended and destroyed.</summary>
    public bool IsDoSelfDestroy { get; protected set; }

    public Animator? curAnimator { get; set; }
    public ClipPlayer? curLegacyAnim { get; set; }
    public ParticleSystem? curParticleSystem { get; protected set; }

    public float ElapsedTime => m_fElapsed;
    public float TimeLength => m_fLength;

    /// <summary>True once it has failed or lost its holder: its composite destroys it without the finish step.</summary>
    internal bool IsAborted { get; private set; }

    /// <summary>The elapsed share of its length; 0 without a length.</summary>
    protected float ElapsedShare => m_fLength > 0 ? m_fElapsed / m_fLength : 0;

    public virtual void OnAwake() => InstID = Utils.GenerateNextID();

    public virtual void OnStart()
    {
        m_fStart = AppHelper.time;
        Name = SDDataID;
        m_bIsStarted = true;
    }

    public virtual void OnClear() { }

    public virtual void OnRecycle() { }

    public virtual void OnFinished() { }

    public virtual void Tick(float dt)
    {
        m_fElapsed += dt;
        TickMoveAttr(dt);
    }

    public virtual bool IsEffectStarted() => m_bIsStarted;

    public virtual bool IsEffectFinished() => false;

    public virtual bool IsEffectLoop() => false;

    public virtual bool HasTransformProperty() => false;

    /// <summary>Whether it stays visible to the end of its length when its owner ends it earlier.</summary>
    public virtual bool HasSelfDestroy() => false;

    public virtual float CurEffectPercent() => 0;

    protected sealed override void CreateStep() => OnAwake();

    protected sealed override void StartStep()
    {
        try { OnStart(); }
        catch (Exception e) { Abort(e); }
    }

    protected sealed override void DestroyStep() => OnClear();

    /// <summary>Called when its composite stops ticking it, with or without the finish step.</summary>
    internal virtual void OnUnlinked() { }

    internal void Abort(Exception fault)
    {
        IsAborted = true;
        if (fault is EffectDataException) Logger.LogErr($"{Title}: {fault.Message}");
        else if (fault is HolderDestroyedException) Logger.LogLine("{0} ends: its holder was destroyed", Title);
        else Log.Exception(fault, Title);
    }

    string Title => $"Effect {SDDataID} of trigger {EffectTriggerId}";

    /// <summary>The row that the look-up returned for <see cref="SDDataID"/>. Ends the effect when there is none.</summary>
    protected static TRow Require<TRow>(TRow? row) where TRow : StaticDataBase =>
        row ?? throw new EffectDataException($"{typeof(TRow).Name} has no such row");

    /// <summary>Ends the effect when the holder is null or destroyed.</summary>
    internal static KZGameEffectHolderDefine RequireHolder(KZGameEffectHolderDefine? holder, string role)
    {
        if (holder is null) throw new EffectDataException($"it was played without a {role}");
        return Exists(holder) ? holder : throw new HolderDestroyedException();
    }

    /// <summary>The node that a row's <c>BindWay</c> and <c>BindNodeName</c> name on the context's holder.</summary>
    protected Transform RequireNode(int bindWay, string nodeName)
    {
        if (eContext is null) throw new EffectDataException("it was played without a context");
        var holder = eContext.holderType == KZGameEffectHolderType._E_EF_HOLDER_SOURCE
            ? RequireHolder(eContext.source, "source")
            : RequireHolder(eContext.target, "target");
        if (bindWay == (int)KZGameEffectBindType._E_EFFECT_ATTACH_ROOT) nodeName = KZGameEffectConst.KZ_EF_BIND_ROOT_NAME;
        var node = FindNode(holder, nodeName);
        return node ? node : throw new EffectDataException($"{holder.GetObjectForEF().Name} has no node '{nodeName}'");
    }

    internal static Transform? FindNode(KZGameEffectHolderDefine holder, string nodeName)
    {
        var nodes = holder.GetEFBindingNode();
        return nodes ? nodes.FindTransformByName(nodeName) : null;
    }

    /// <summary>A copy of the template at that path. The reference to the asset is kept, so the next play finds it cached.</summary>
    internal static SceneObject Instantiate(string path)
    {
        var template = ResourcesLoad.LoadObject(path) as SceneObject;
        if (!template) throw new EffectDataException($"the template '{path}' can't be loaded");
        Warming.Prepare(template);
        return SceneObject.Copy(template);
    }
}
