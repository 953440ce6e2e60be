using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Moves the layers of a scene: some by a share of the reference object's movement, others along with the main camera.</summary>
public sealed class KZParallaxLayer : ScriptComponent
{
    readonly List<KZParallaxNode> m_lNormalNodes = [], m_lCameraNodes = [];

    Transform? _tBasicTransform, _tCamTransform;

    /// <summary>Where the reference object and the camera were last seen.</summary>
    Vector3 _vBaseCurPos, _vCamCurPos;

    /// <param name="isRegroup">Also puts the layer below this object.</param>
    public void AddLayer(SceneObject layer, float ratio, Vector3 offset, bool isRegroup, bool isFollowCamera)
    {
        var node = new KZParallaxNode(layer) { m_fRatio = ratio, m_vOffset = offset, m_bIsFollowCamera = isFollowCamera };
        (isFollowCamera ? m_lCameraNodes : m_lNormalNodes).Add(node);
        if (isFollowCamera && !_tCamTransform) FindCamera();
        if (!isRegroup) return;
        layer.Transform.SetParent(Transform);
        layer.Transform.Position = Transform.Position * (ratio - 1) + offset;
    }

    /// <summary>Without one, or once it is destroyed, this object is the reference.</summary>
    public void SetBasicTransform(Transform basic)
    {
        // When one camera replaces another, the layers must still follow the old one's last movement.
        if (_tBasicTransform && _tBasicTransform != basic) FollowReference();
        _tBasicTransform = basic;
        _vBaseCurPos = basic.Position;
    }

    public void UpdateParallax()
    {
        FollowReference();
        FollowCamera();
    }

    public void Destroy() { }

    protected override void CreateStep() => SetBasicTransform(Transform);

    protected override void LateStep() => UpdateParallax();

    void FollowReference()
    {
        if (!_tBasicTransform) SetBasicTransform(Transform);
        var position = _tBasicTransform!.Position;
        if (position.Equals(_vBaseCurPos)) return;
        var moved = (position - _vBaseCurPos) with { z = 0 };
        _vBaseCurPos = position;
        DropDestroyed(m_lNormalNodes);
        foreach (var node in m_lNormalNodes) node.m_tTransform.Position += moved * node.m_fRatio;
    }

    void FollowCamera()
    {
        if (!_tCamTransform)
        {
            FindCamera();
            return;
        }
        var position = _tCamTransform.Position;
        if (position.Equals(_vCamCurPos)) return;
        _vCamCurPos = position;
        DropDestroyed(m_lCameraNodes);
        foreach (var node in m_lCameraNodes)
        {
            if (node.m_vOffset == Vector3.Zero) node.m_vOffset = position - node.m_tTransform.Position;
            node.m_tTransform.Position = position - node.m_vOffset;
        }
    }

    void FindCamera()
    {
        var camera = KZCameraManager.getInstance.m_pCurMainCamera;
        if (!camera) return;
        _tCamTransform = camera.Transform;
        _vCamCurPos = _tCamTransform.Position;
    }

    static void DropDestroyed(List<KZParallaxNode> nodes) => nodes.RemoveAll(static node => !node.m_pNode);
}
