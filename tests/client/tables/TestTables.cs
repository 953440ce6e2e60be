using Engine;
using KZ;
using Veltra.Framework;

namespace Tests;

static class TestTables
{
    /// <summary>Starts what a look-up of a row needs in a running game: the framework, the asset manager and the table manager.</summary>
    public static StaticDataManager Start()
    {
        VeltraFramework.Start();
        KZAssetManager.getInstance.Init();
        return new SceneObject("Tables").Add<StaticDataManager>();
    }
}
