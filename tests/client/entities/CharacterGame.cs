using System;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>Base of the tests that build characters from <see cref="CharacterPackage"/>, below an entity root.</summary>
public abstract class CharacterGame : IClassFixture<CharacterPackage>, IDisposable
{
    protected const int Ann = 1, Ogre = 2;

    readonly string _package;

    protected CharacterGame(CharacterPackage package)
    {
        _package = package.File;
        Game = new(options => options with { Package = _package });
        SetUp();
    }

    protected static KZEntityMgr Registry => KZEntityMgr.getInstance;
    protected static KZEntityFactory Factory => KZEntityFactory.getInstance;
    protected static KZCharacterDataModel Party => KZDataModelMgr.getInstance.CharacterModel;

    protected TestGame Game { get; }

    /// <summary>A record with the values of its row.</summary>
    protected static KZCharacterData Record(int id = Ann)
    {
        var data = new KZCharacterData(id, pos: 0, Utils.GenerateNextID(), mainHero: false);
        data.LoadFromVirginalSD();
        return data;
    }

    protected static KZCharacterBase Hero(bool graph = true, int id = Ann) => Factory.CreateMateWithID(Record(id), graph)!;

    protected static SceneObject Model(string name = "Figure") => ResourcesLoad.LoadInstantiate(name + ".prefab")!;

    /// <summary>The clip that a model shows.</summary>
    protected static string Shown(Transform? model) => CharacterPackage.Clips[(int)MathF.Round(model!.Find("Pose")!.LocalPosition.y) - 1];

    protected void Step(int frames = 1, float length = TestGame.Frame)
    {
        for (int i = 0; i < frames; i++)
        {
            Registry.TickObjects(length);
            KZGameEffectMgr.getInstance.TickEffectInsts(length);
            Game.Step(1, length);
        }
    }

    /// <summary>Starts a new run on the same saves.</summary>
    protected void Restart()
    {
        Engine.Game.End();
        Engine.Game.Start(new() { DataFolder = Game.Folder, Package = _package });
        SetUp();
    }

    /// <summary>Asserts that these errors, and no others, were logged since the last call. Each is named by a part of its text.</summary>
    protected void AssertErrors(params string[] pieces)
    {
        var errors = Game.Errors;
        Game.Log.Clear();
        Assert.True(errors.Length == pieces.Length, $"{errors.Length} errors:\n{string.Join('\n', errors)}");
        foreach (var (piece, error) in pieces.Zip(errors)) Assert.Contains(piece, error);
    }

    /// <summary>An error that the test didn't expect fails it.</summary>
    public void Dispose()
    {
        using (Game) AssertErrors();
    }

    static void SetUp()
    {
        TestTables.Start();
        Registry.OnChangeEntityRoot(new SceneObject());
    }
}
