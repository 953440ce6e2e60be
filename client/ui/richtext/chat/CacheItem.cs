using Engine;

namespace EmojiText;

/// <summary>An object that a label lays over its text. While it isn't needed it is parked, and used again for a later text.</summary>
abstract class CacheItem
{
    /// <summary>How the names of all items begin. It tells them from other children of a label.</summary>
    public const string Mark = "__";

    Transform? _poolTransform;

    public SceneObject Go { get; private set; } = null!;
    public RectTransform RectTrans { get; private set; } = null!;

    /// <summary>The active object below which it is parked, outside every canvas.</summary>
    protected abstract string GetPoolPath { get; }

    public virtual void Init(SceneObject go)
    {
        Go = go;
        Go.Name = Mark + go.Name;
        RectTrans = (RectTransform)go.Transform;
    }

    /// <summary>Shows it below a label, to be placed from the label's lower left corner.</summary>
    public void InitFromPool(Transform parent)
    {
        RectTrans.SetParent(parent, keepWorld: false);
        RectTrans.LocalScale = Vector3.One;
        RectTrans.LocalRotation = Quaternion.Identity;
        RectTrans.Pivot = RectTrans.AnchorMin = RectTrans.AnchorMax = Vector2.Zero;
        Go.SetActive(true);
    }

    public void Place(Vector2 position, Vector2 size)
    {
        RectTrans.AnchoredPosition = position;
        RectTrans.SizeDelta = size;
    }

    public void SwitchOff()
    {
        if (Go) Go.SetActive(false);
    }

    /// <summary>Without an object to park it below, it is switched off where it is.</summary>
    public void Hide()
    {
        if (!Go) return;
        if (!_poolTransform)
        {
            var pool = SceneObject.Find(GetPoolPath);
            _poolTransform = pool ? pool.Transform : null;
        }
        if (!_poolTransform)
        {
            SwitchOff();
            return;
        }
        RectTrans.SetParent(_poolTransform, keepWorld: false);
        RectTrans.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Destroys the object with the label that it belongs to.</summary>
    public virtual void Destroy()
    {
        if (Go) SceneObject.Destroy(Go);
    }
}
