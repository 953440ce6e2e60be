using System;
using Engine;
using KZ;
using Veltra.Framework;

namespace Bench;

/// <summary>Base of the measures that need the client's components, assets and tables.</summary>
public abstract class MeasuredClient : MeasuredGame
{
    static MeasuredClient() => Modules.Add(typeof(Logger).Assembly);

    protected MeasuredClient(Func<string, string> content, string? scene = null) : base(content, scene)
    {
        VeltraFramework.Start();
        KZAssetManager.getInstance.Init();
        new SceneObject("Tables").Add<StaticDataManager>();
    }
}
