/*
 * Renders the live model of the shown character into a texture, which the panel displays through
 * its picture. CreateModelView sets up the root, camera and texture, ShowModelView turns the
 * camera on and off with the panel, and DestroyModelView frees them. CreateModel shows a cached
 * model or starts a load, which continues in OnModelLoaded and, for child parts, in AddPart. Both
 * of these run later, so they check that what they attach to still exists.
 */
using System.Collections.Generic;
using Engine;

namespace KZ;

// The model stands far behind the scene, on a layer that only its own camera sees.
public sealed partial class UIInternalBuffDetails
{
    const string CameraPath = "BundleResources/UI/Chapter/Character/RenderTextureCamera";
    const string ModelLayer = "RenderTexture";

    static readonly Vector3 s_offset = new(0, 0, -100);

    /// <summary>The loaded models by the ids of their <see cref="SDCharacterModel"/> rows. Kept until the panel is destroyed.</summary>
    readonly Dictionary<int, SceneObject> _modelMap = [];

    /// <summary>The ids of the models whose load has begun. A load that fails is forgotten when the panel closes.</summary>
    readonly HashSet<int> _loadingMap = [];

    Camera? renderCamera;
    RenderTexture? _target;
    SceneObject? _modelRoot;

    /// <summary>
    /// The cache is asked first, since an id stays in _loadingMap after its load has ended. Until
    /// the panel closes, a repeated request for a listed id starts no second load.
    /// </summary>
    public void CreateModel(SDCharacterModel row)
    {
        if (_modelMap.TryGetValue(row.ID, out var model)) model.SetActive(true);
        else if (_loadingMap.Add(row.ID)) ResourcesLoad.AsyncLoadInstantiate(row.PrefabPath, typeof(SceneObject), OnModelLoaded, row);
    }

    /// <summary>Only hides the model.</summary>
    public void DestroyModel(int modelId)
    {
        if (_modelMap.TryGetValue(modelId, out var model)) model.SetActive(false);
    }

    /// <summary>
    /// Parents the model before placing it, because Place writes local values, which count from the
    /// new parent. Child parts skip the placement, as do models whose row has no BattleInformation.
    /// </summary>
    public void InitModel(SceneObject model, SDCharacterModel row, SceneObject parent, bool isChild)
    {
        EngineUtils.SetParent(parent, model);
        if (!isChild && !SDHelper.GetSDIsZeroString(row.BattleInformation)) Place(model.Transform, row);
        var animator = model.GetBelow<Animator>();
        var graph = new KZLuaPlayableGraph(row.PlayableGraphPath, model, animator, defaultCrossTime: 0);
        graph.BindPlayableGraph(model);
        graph.PlayAnimation(KZPlayableGraphBindingComponent.IdleClip);
    }

    void CreateModelView()
    {
        _modelRoot = new("BattleDetail_Model") { Layer = Layers.Find(ModelLayer) };
        _modelRoot.Transform.Position = s_offset;
        var made = ResourcesLoad.LoadInstantiate(CameraPath);
        if (!made) return;
        made.Transform.Position += s_offset;
        renderCamera = made.GetBelow<Camera>();
        if (!renderCamera) return;
        renderCamera.Object.SetActive(false);

        const int DepthBits = 24;
        // The rectangle is in canvas units, and the scale factor turns it into pixels: a width of
        // 400 at a factor of 1.5 gives a texture 600 wide.
        var size = picture.RectTransform.Rect.Size * (picture.Canvas ? picture.Canvas.ScaleFactor : 1);
        _target = new((int)size.x, (int)size.y, DepthBits);
        renderCamera.TargetTexture = _target;
        picture.Texture = _target;
    }

    void ShowModelView(bool isShown)
    {
        if (renderCamera) renderCamera.Object.SetActive(isShown);
    }

    /// <summary>
    /// The cached models hang below _modelRoot and are destroyed with it, so the map only has to be
    /// cleared.
    /// </summary>
    void DestroyModelView()
    {
        if (renderCamera) SceneObject.Destroy(renderCamera.Object);
        if (_modelRoot) SceneObject.Destroy(_modelRoot);
        if (_target) SceneObject.Destroy(_target);
        _modelMap.Clear();
    }

    /// <summary>
    /// Reads position, Euler angles and scale, in that order, three numbers each. Any other count
    /// is logged and leaves the transform as it was.
    /// </summary>
    static void Place(Transform model, SDCharacterModel row)
    {
        if (ConvertHelper.AToFloatArray(row.BattleInformation) is not [var x, var y, var z, var turnX, var turnY, var turnZ, var wide, var high, var deep])
        {
            Logger.LogErr($"SDCharacterModel {row.ID}: BattleInformation must have nine numbers, not {row.BattleInformation}");
            return;
        }
        model.LocalPosition = new(x, y, z);
        model.LocalEulerAngles = new(turnX, turnY, turnZ);
        model.LocalScale = new(wide, high, deep);
    }

    void OnModelLoaded(EngineObject? loaded, object? parameter)
    {
        var model = (SceneObject)loaded!;
        var row = (SDCharacterModel)parameter!;
        // The panel may have been destroyed, or have requested the same model a second time.
        if (!this || !_modelRoot || !_modelMap.TryAdd(row.ID, model))
        {
            SceneObject.Destroy(model);
            return;
        }
        InitModel(model, row, _modelRoot, isChild: false);
        // The player may have switched characters during the load, so the model appears only if it
        // is still the one wanted.
        model.SetActive(_curCharacter && _curCharacter.runData.sdCharModel!.ID == row.ID);
        foreach (var child in RowLookup.Listed(row.ChildChar, static id => SDCharacterModel.GetElement(ConvertHelper.AToI(id))))
            ResourcesLoad.AsyncLoadInstantiate(child.PrefabPath, typeof(SceneObject), (part, _) => AddPart((SceneObject)part!, child, model), null);
    }

    void AddPart(SceneObject part, SDCharacterModel row, SceneObject model)
    {
        if (model) InitModel(part, row, model, isChild: true);
        else SceneObject.Destroy(part);
    }
}
