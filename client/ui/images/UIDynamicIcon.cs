using System;
using Engine;
using Engine.UI;
using Scripting;
using static Engine.RectTransform;

namespace KZ;

/// <summary>
/// Loads the sprite of the image on its object by path. The icon holds the asset until it gets another path or is destroyed.
/// </summary>
public sealed class UIDynamicIcon : ScriptComponent
{
    public enum State { Unloaded, Loading, Loaded, Failed }

    static readonly Vector2 s_size = new(420, 420), s_smallSize = new(300, 300);

    /// <summary>Called whenever a new state shows the image.</summary>
    public Action? OnImageEnabled;

    /// <summary>Gives the image the size of each sprite that arrives.</summary>
    public bool IsAutoNativeSize;

    /// <summary>The image's alpha while a sprite is loading.</summary>
    [Saved] float _hideAlpha;

    Color _originColor;
    Image? _image;
    string? _imagePath, _imagePathBeforeAwake;
    bool _awakened;
    LuaFunction? _imageLoadedCallBackLuaFunc;
    LuaTable? _imageLoadedCallBackLuaTable;

    /// <summary>The asset manager's generation in which the icon took its reference.</summary>
    int _generation;

    public State state { get; private set; }

    /// <summary>The image on this object.</summary>
    public Image? Image => _image ? _image : _image = Get<Image>();

    /// <summary>Setting it loads that sprite. Null and "" remove the present one.</summary>
    public string? ImagePath
    {
        get => _imagePath;
        set
        {
            if (!_awakened) _imagePathBeforeAwake = value;
            else if (string.IsNullOrEmpty(value)) Release();
            else if (value == _imagePath) CallBackWhenLoaded();
            else Load(value);
        }
    }

    /// <summary>The same as <see cref="ImagePath"/>.</summary>
    public string? sprite { get => ImagePath; set => ImagePath = value; }

    /// <summary>
    /// The function is called once, with the table if there is one: when the next sprite has arrived, or when the path of a sprite that is
    /// loaded is set again.
    /// </summary>
    public void SetImageLoadedCallBack(LuaFunction? callBackLuaFunc, LuaTable? callBackLuaTable)
    {
        _imageLoadedCallBackLuaFunc = callBackLuaFunc;
        _imageLoadedCallBackLuaTable = callBackLuaTable;
    }

    public void ClearImageLoadedCallBack() => SetImageLoadedCallBack(null, null);

    /// <summary>Places a portrait and gives it a size; 0 stands for the usual one.</summary>
    /// <param name="type">0: in the lower left corner of the parent, 1: in the lower right one, 2: small, beside the parent's middle.</param>
    /// <param name="offsetx">The distance to the corner's two edges. With 0 it is half the size.</param>
    /// <param name="flip">1 mirrors it. Nothing here mirrors it back.</param>
    public void SetAnchorPostion(int type, float offsetx, float sizeX, float sizeY, int flip)
    {
        var rect = Image!.RectTransform;
        var size = SizeOr(s_size, sizeX, sizeY);
        var inset = offsetx > 0 ? new(offsetx, offsetx) : size / 2;
        if (type == 2)
        {
            if (sizeX == 0 || sizeY == 0) size = s_smallSize;
            rect.LocalPosition = new(100, -3, 0);
        }
        if (type == 0) rect.AttachToStart(Axis.Horizontal, inset.x, size.x);
        if (type == 1) rect.AttachToEnd(Axis.Horizontal, inset.x, size.x);
        if (type is 0 or 1) rect.AttachToStart(Axis.Vertical, inset.y, size.y);
        SetSizeAndFlip(size, flip);
    }

    /// <summary>Gives a portrait a size, or the usual one, and mirrors it when <paramref name="flip"/> is 1.</summary>
    public void SetTipHead(float sizeX, float sizeY, int flip) => SetSizeAndFlip(SizeOr(s_size, sizeX, sizeY), flip);

    protected override void CreateStep()
    {
        if (!Image) throw new InvalidOperationException("You shoud add this to Image");
        _awakened = true;
        _originColor = Image.Color;
        if (!string.IsNullOrEmpty(_imagePathBeforeAwake)) ImagePath = _imagePathBeforeAwake;
        else if (!Image.Sprite) Image.Enabled = false;
    }

    protected override void DestroyStep()
    {
        ClearImageLoadedCallBack();
        if (state != State.Unloaded && _image) _image.Sprite = null;
        Release();
    }

    void Load(string path)
    {
        Release();
        _imagePath = path;
        _generation = KZAssetManager.getInstance.Generation;
        Enter(State.Loading);
        // Calls back at once when the sprite is cached.
        ResourcesLoad.AsyncLoad(path, typeof(Sprite), OnLoaded, path);
    }

    void OnLoaded(EngineObject? asset, object? path)
    {
        // A newer path may have overtaken this load.
        if (!this || path as string != _imagePath) return;
        if (asset is Sprite loaded && loaded)
        {
            Image!.Sprite = loaded;
            Enter(State.Loaded);
            if (IsAutoNativeSize) Image.TakeNativeSize();
            CallBackWhenLoaded();
        }
        else
        {
            Log.Error($"Load sprite {path} error.");
            Enter(State.Failed);
        }
    }

    /// <summary>Also a load that failed or isn't finished has taken a reference on the asset.</summary>
    void Release()
    {
        var path = _imagePath;
        _imagePath = null;
        if (state == State.Unloaded) return;
        Enter(State.Unloaded);
        // After a restart of the scripts, the references on that path are those of others.
        if (_generation == KZAssetManager.getInstance.Generation) ResourcesLoad.UnuseAsset(path);
    }

    void Enter(State next)
    {
        if (state == next) return;
        state = next;
        if (!_image) return;
        _image.Enabled = next is State.Loading or State.Loaded;
        // Before the image is faded, so that a colour which the callback sets comes back with the sprite.
        if (_image.Enabled) OnImageEnabled?.Invoke();
        if (next == State.Loading) _originColor = _image.Color;
        _image.Color = next == State.Loading ? _originColor with { a = _hideAlpha } : _originColor;
    }

    void CallBackWhenLoaded()
    {
        if (state != State.Loaded || _imageLoadedCallBackLuaFunc == null) return;
        var (function, table) = (_imageLoadedCallBackLuaFunc, _imageLoadedCallBackLuaTable);
        // The function may set the next one.
        ClearImageLoadedCallBack();
        if (table == null) function.SafeCall();
        else function.SafeCall(table);
    }

    void SetSizeAndFlip(Vector2 size, int flip)
    {
        var rect = Image!.RectTransform;
        rect.SetSize(Axis.Horizontal, size.x);
        rect.SetSize(Axis.Vertical, size.y);
        if (flip == 1) rect.LocalScale = new(-1, 1, 1);
    }

    static Vector2 SizeOr(Vector2 usual, float x, float y) => x >= 1 && y >= 1 ? new(x, y) : usual;
}
