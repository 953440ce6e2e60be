using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Base of the cast gallery's pages. It sits on the page's canvas, and treats the page's scene as a level.</summary>
public abstract class CastPage : ScriptComponent
{
    /// <summary>Builds what the page takes from the tables.</summary>
    protected abstract void Fill();

    protected sealed override void StartStep()
    {
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        KZGameEffectMgr.getInstance.m_pCurCanvas = Get<Canvas>();
        Fill();
    }

    protected override void DestroyStep()
    {
        KZEntityMgr.getInstance.OnExitLevelScene();
        KZInterEventMgr.DestroyInstance();
        KZCameraManager.DestroyInstance();
    }

    /// <summary>A hero who isn't a member of the party, facing right. Null, and logged, without its rows or its model.</summary>
    protected static KZCharacterBase? CreateHero(int id, bool usesGraph = true)
    {
        var data = new KZCharacterData(id, pos: 0, Utils.GenerateNextID(), mainHero: false);
        var hero = data.LoadFromVirginalSD() ? KZEntityFactory.getInstance.CreateMateWithID(data, usesGraph) : null;
        if (!hero) return null;
        hero.Face(Vector3.Right);
        // The battle's idle turns the face to the camera.
        hero.ChangedAnims[KZChangeAnimationType.Idle] = "Battle_Idle";
        return hero;
    }

    /// <summary>Mirrored as in a battle, so that it shows the camera the same side as a hero does.</summary>
    protected static KZCharacterBase? CreateFoe(int id)
    {
        var foe = KZEntityFactory.getInstance.CreateMonsterWithId(id, usingDirectorApi: true);
        if (foe) foe.Transform.LocalScale = new(-1, 1, 1);
        return foe;
    }

    /// <summary>Puts a part of the canvas over a point of the scene.</summary>
    protected static void Pin(Transform part, Vector3 point) =>
        part.Position = KZCameraManager.getInstance.CastWorldToUIPos(point) with { z = 0 };
}
