/*
 * Measures a step of the game while the camera and its parallax layers have a moving hero to
 * follow. The constructor builds the level by hand in an empty scene, and Follow moves the hero
 * before it steps, so that the step works with the new position.
 */
using Engine;
using KZ;

namespace Bench.render;

/// <summary>A level whose hero walks on and on, with the camera and ten layers following.</summary>
public sealed class CameraMeasures : MeasuredClient
{
    readonly Transform _hero;

    public CameraMeasures() : base(_ => SampleFolder.Path, scene: "")
    {
        var camera = new SceneObject { Tag = "MainCamera" }.Add<Camera>();
        KZCameraManager.getInstance.RegCameraAgent(camera, isFollowHero: true, KZCameraType._E_CAM_LEVEL);
        _hero = new SceneObject().Add<KZCharacterHero>().Transform;
        KZBattleStatus.IsInLevel = true;
        new SceneObject().Add<GameStateMgr>();

        var parallax = new SceneObject().Add<KZParallaxLayer>();
        parallax.SetBasicTransform(camera.Transform);
        // The second argument runs from 0 to 0.9, and only layers 8 and 9 follow the camera.
        for (var i = 0; i < 10; i++) parallax.AddLayer(new(), i / 10f, Vector3.Zero, isRegroup: false, isFollowCamera: i >= 8);
    }

    [Measure("a frame of camera follow with ten parallax layers", TargetBytes = 0)]
    public void Follow()
    {
        _hero.Position = new(Maths.PingPong(Time.Now, 40), 0, 0);
        Game.Step(1 / 30f);
    }
}
