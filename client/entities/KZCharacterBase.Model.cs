using System.Collections.Generic;
using Engine;
using Reel;

namespace KZ;

public partial class KZCharacterBase
{
    /// <summary>The depth offset from one stand slot to the next.</summary>
    const float POS_PIXEL_OFFSET = 20;

    /// <summary>The models that the character has carried, oldest first, each with its SDCharacterModel id.</summary>
    readonly List<(int ModelID, Transform Prefab)> _lPrefabsList = [];

    KZPrefabNodeBindingComponent? _pBindingComp;
    KZPrefabShaderFinderComponent? _pShaderFinderComponent;
    Transform? _pRigidBodyTrans;

    /// <summary>Null only before <see cref="InitAvatar"/>.</summary>
    public Transform selfTrans { get; private set; } = null!;

    public Collider? CurCollider { get; private set; }

    /// <summary>Blurs the character behind the performances of others. Battles add it.</summary>
    public ScreenBlurHelper? blurHelper { get; set; }

    /// <summary>Whether <see cref="InitAvatar"/> fills <see cref="GetNavMeshAgent"/>.</summary>
    public bool HasNavMeshAgent { get; set; }

    /// <summary>What can take the character along walls and floors. Those of the factory have none and walk freely.</summary>
    public CharacterController? GetNavMeshAgent { get; private set; }

    public List<KZCharacterSimple> ChildCharacters { get; } = [];

    /// <summary>The newest model.</summary>
    public Transform? prefabTrans => GetPrefabTransByOffset(0);

    /// <param name="offset">0 is the newest model, 1 the one before it.</param>
    public Transform? GetPrefabTransByOffset(int offset) => offset < _lPrefabsList.Count ? _lPrefabsList[^(offset + 1)].Prefab : null;

    public Transform? GetPrefabtransByModelID(int modelID) => _lPrefabsList.Find(model => model.ModelID == modelID).Prefab;

    /// <summary>
    /// The model of that id which a transformation has replaced and which is still below the character. Null when the newest model has the
    /// id itself.
    /// </summary>
    internal Transform? GetReplacedModel(int modelID)
    {
        if (_lPrefabsList is not [.., var (newestID, _)] || newestID == modelID) return null;
        return _lPrefabsList.FindLast(model => model.ModelID == modelID && model.Prefab && model.Prefab.Parent == Transform).Prefab;
    }

    /// <summary>
    /// Gives the character its first model or changes it. The old model stays below the character, for the caller to hide.
    /// </summary>
    public void SetPrefabTrans(int modelID, Transform newPrefab)
    {
        bool isChange = _lPrefabsList.Count > 0;
        newPrefab.SetParent(Transform, keepWorld: false);
        newPrefab.SiblingIndex = 0;
        _lPrefabsList.Add((modelID, newPrefab));
        if (!isChange) return;

        _pBindingComp = newPrefab.Get<KZPrefabNodeBindingComponent>();
        _pShaderFinderComponent = newPrefab.Get<KZPrefabShaderFinderComponent>();
        Animate(newPrefab, modelID);
        // Entering the state again starts its animation on the new model.
        SetStateDirty();
        if (blurHelper) blurHelper.applyTransform = newPrefab;
    }

    /// <summary>
    /// Hides all models but the newest, which gets the scale of its row if it is hidden. Usually the cutscene of a transformation has
    /// done so already.
    /// </summary>
    public void ShowNewestModel()
    {
        if (_lPrefabsList.Count < 2) return;
        var (modelID, newest) = _lPrefabsList[^1];
        foreach (var (_, model) in _lPrefabsList)
            if (model && model != newest) model.LocalScale = Vector3.Zero;
        if (newest.LocalScale == Vector3.Zero) newest.LocalScale = ScaleOf(modelID);
    }

    /// <summary>
    /// The height of the node "top", a child of the model, also while the model is still scaled to 0. Null without such a node.
    /// </summary>
    public float? TopHeight
    {
        get
        {
            var top = FindBindNodeByName("top");
            return top ? top.LocalPosition.y * ScaleOf(_lPrefabsList[^1].ModelID).y : null;
        }
    }

    /// <summary>Finds the components of the model that <see cref="SetPrefabTrans"/> has set, and builds graph and children.</summary>
    public bool InitAvatar()
    {
        selfTrans = Transform;
        if (HasNavMeshAgent) GetNavMeshAgent = GetBelow<CharacterController>();
        CurCollider = GetBelow<Collider>();
        var body = GetBelow<Body>();
        _pRigidBodyTrans = body ? body.Transform : null;
        Animate(Transform, runData.sdCharacter?.ModleID ?? SDData.ModleID);
        if (!_pBindingComp) _pBindingComp = GetBelow<KZPrefabNodeBindingComponent>();
        if (!_pShaderFinderComponent) _pShaderFinderComponent = CharacterModels.FindShaderFinder(_pBindingComp);
        _InitChildCharcter();
        return true;
    }

    public KZPrefabShaderFinderComponent? GetShaderFinderComponent()
    {
        if (!_pShaderFinderComponent) return null;
        if (KZGameBattleMgr.getInstance.HasSameCharacterModel(this)) _pShaderFinderComponent.UsingUniqueMaterial();
        return _pShaderFinderComponent;
    }

    /// <summary>Gives a one-slot character the depth offset of its stand slot, so that neighbours don't intersect.</summary>
    public void DoSetPixelDepth(bool isReset)
    {
        var finder = GetShaderFinderComponent();
        if (runData is null || !finder || (!isReset && runData.iBulk != 1)) return;
        var slot = isReset ? CharacterModels.NeutralSlot : runData.battleStandPos;
        finder.SetPixelDepthOffset((slot - CharacterModels.NeutralSlot) * POS_PIXEL_OFFSET, slot);
    }

    public override KZPrefabNodeBindingComponent? GetEFBindingNode() => _pBindingComp;

    public override Transform? FindBindNodeByName(string nodeName) => _pBindingComp ? _pBindingComp.FindTransformByName(nodeName) : null;

    public override Transform[]? FindBindNodesByGroupName(string groupName) =>
        _pBindingComp ? _pBindingComp.FindTransformsByGroupName(groupName) : null;

    public override T? FindBindNodeByName<T>(string nodeName) where T : class =>
        _pBindingComp ? _pBindingComp.FindComponentByName<T>(nodeName) : null;

    public override T[]? FindBindNodesByGroupName<T>(string groupName) =>
        _pBindingComp ? _pBindingComp.FindComponentsByGroupName<T>(groupName) : null;

    protected override void LateStep() => ReviseRigidbody();

    /// <summary>The scale in the model's row, which may be absent.</summary>
    static Vector3 ScaleOf(int modelID)
    {
        var scale = SDHelper.GetSDVector3(SDCharacterModel.GetElement(modelID)?.Scale ?? "");
        return scale == Vector3.Zero ? Vector3.One : scale;
    }

    /// <summary>Hands a push on the model's physics body over to the character, so that the two don't drift apart.</summary>
    void ReviseRigidbody()
    {
        // A body on the character's own object moves the character by itself.
        if (!_pRigidBodyTrans || _pRigidBodyTrans == Transform) return;
        var push = _pRigidBodyTrans.LocalPosition;
        if (push == Vector3.Zero) return;
        MoveByOffset(push.x, push.y, 0);
        _pRigidBodyTrans.LocalPosition = Vector3.Zero;
    }

    void _InitChildCharcter()
    {
        string? cell = runData.sdCharModel?.ChildChar;
        if (ChildCharacters.Count > 0 || SDHelper.GetSDIsZeroString(cell) || !prefabTrans) return;
        if (SDHelper.GetSDIntArray(cell) is not { } ids) return;

        var model = prefabTrans.Object;
        var nodes = EngineUtils.FindGameObjectsInChildren(model, "ChildNode");
        bool useNodes = nodes.Count == ids.Length;
        if (!useNodes) EngineUtils.DestroyGameObjects(nodes, immediate: true);
        for (int i = 0; i < ids.Length; i++)
        {
            if (SDCharacterModel.GetElement(ids[i]).OrLog(ids[i]) is not { } row) continue;
            var node = useNodes ? nodes[i] : new SceneObject($"ChildNode_{i + 1}");
            var child = node.Add<KZCharacterSimple>();
            if (child.InitSimpleAvatar(row, useNodes))
            {
                ChildCharacters.Add(child);
                EngineUtils.SetParent(model, node);
            }
            else SceneObject.DestroyNow(node);
        }
    }
}
