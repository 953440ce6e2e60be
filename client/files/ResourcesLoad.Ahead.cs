using System;
using Engine;

namespace KZ;

public static partial class ResourcesLoad
{
    /// <summary>
    /// Loads a template or picture on other threads and makes it ready to be drawn, so that it can be shown later without a stall. Takes a
    /// reference, like any load.
    /// </summary>
    /// <returns>What a routine can wait for. It also ends when there is no such asset, and when all assets are unloaded.</returns>
    public static AsyncOperation LoadAhead(string? path, Type type) => new AheadLoad(path, type);

    sealed class AheadLoad : AsyncOperation
    {
        readonly string? _path;
        readonly Type _type;

        public AheadLoad(string? path, Type type)
        {
            _path = path;
            _type = type;
            // Clearing drops the callback of a pending load.
            var assets = Assets;
            assets.Cleared += MarkDone;
            Completed += () => assets.Cleared -= MarkDone;
            AsyncLoad(path, type, OnLoaded, null);
            if (!IsMapped(path)) MarkDone();
        }

        protected override void FinishNow()
        {
            Load(_path, _type);
            UnuseAsset(_path);
        }

        void OnLoaded(EngineObject? asset, object? _)
        {
            Warming.Prepare(asset as SceneObject);
            if (asset is Sprite sprite && sprite && sprite.Texture is Texture2D picture && picture) picture.Prefetch();
            MarkDone();
        }
    }
}
