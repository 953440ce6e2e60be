using Engine;

namespace KZ;

/// <summary>
/// Shows a template at a node of the holder, for the duration of the particle system on the template's root. It doesn't follow the node;
/// the row's moves carry it.
/// </summary>
public sealed class KZGameParticleEffect : KZGameEffect
{
    SDParticleEffect? _pSDParticle;

    public override void OnStart()
    {
        base.OnStart();
        _pSDParticle = Require(SDParticleEffect.GetElement(SDDataID));
        Transform.Position = RequireNode(_pSDParticle.BindWay, _pSDParticle.BindNodeName).Position;
        AddMoveAttrs(_pSDParticle.MoveAttrs, null);

        var instance = Instantiate(_pSDParticle.ResPath);
        instance.Transform.SetParent(Transform);
        instance.Transform.LocalPosition = Vector3.Zero;
        curParticleSystem = instance.Get<ParticleSystem>();
        m_fLength = curParticleSystem ? curParticleSystem.Duration : 0;
        Logger.LogDetail("KZGameParticleEffect is started");
    }

    public override void Tick(float dt)
    {
        base.Tick(dt);
        if (!IsHasMoveAttrs && HasSelfDestroy() && m_fElapsed >= m_fLength) IsDoSelfDestroy = true;
    }

    public override bool IsEffectFinished() => !HasSelfDestroy() && m_fElapsed >= m_fLength;

    public override bool HasSelfDestroy() => _pSDParticle?.IsSelfDestroy == 1;

    public override float CurEffectPercent() => ElapsedShare;

    public override void OnClear() => Logger.LogDetail("KZGameParticleEffect is destroyed {0}", SDDataID);
}
