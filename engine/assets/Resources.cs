using System;

namespace Engine;

/// <summary>The assets that come with the program itself.</summary>
public static class Resources
{
    /// <summary>By the path below its folder, without extension.</summary>
    public static EngineObject? Load(string path, Type type) => Find(path, type)?.Load();

    public static T? Load<T>(string path) where T : EngineObject => (T?)Load(path, typeof(T));

    public static AssetRequest LoadAsync(string path, Type type) => new(Find(path, type));

    /// <summary>Frees every asset that nothing refers to any more. It is loaded again when it is next requested.</summary>
    public static AsyncOperation UnloadUnused() => new UnusedRequest();

    /// <summary>Begins to bring the pictures of all loaded assets to the device, as far as it lacks them, on another thread.</summary>
    public static void PrefetchPictures() => AssetBundle.PrefetchPictures();

    static PackedAsset? Find(string path, Type type) =>
        PlayerBundle.Current ? PlayerBundle.Current.Find(path.Replace('\\', '/'), a => type.IsAssignableFrom(a.Class)) : null;

    sealed class UnusedRequest : LoadRequest
    {
        private protected override bool IsRead => true;

        protected override void FinishNow() => AssetBundle.DropUnused();
    }
}
