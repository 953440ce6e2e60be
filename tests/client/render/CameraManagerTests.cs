/*
 * Plays small scenes in a picture of 8 by 4 and checks which camera draws, and from where, in
 * levels, battles, camera tracks and layered scenes. A test builds its scene with Stage.Look or
 * EnterLevel, changes the hero, the manager or the static DirectorCamera, and then runs frames.
 * Step demands exactly one drawing camera per frame and stores it in _drawing, from which View
 * reads, so Step has to come before View. Tests that look only at transforms can call Game.Step
 * directly.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

public sealed class CameraManagerTests() : RenderedGame(8, 4)
{
    /// <summary>
    /// Asks for the instance on each use, so that a test which calls DestroyInstance does not go on
    /// with the destroyed manager.
    /// </summary>
    static KZCameraManager Manager => KZCameraManager.getInstance;

    /// <summary>The one camera that drew the last frame.</summary>
    Camera _drawing = null!;

    Vector3 View => _drawing.Transform.Position;

    [Fact]
    public void A_level_is_seen_from_its_first_frame_through_the_director_which_follows_the_hero_in_x_and_y()
    {
        var (main, hero) = EnterLevel();
        Step();
        Assert.Equal(new(5, 0, -10), View);
        Assert.Equal(DirectorCamera.cam, _drawing);
        Assert.Equal(main, Manager.m_pCurMainCamera);
        Assert.Equal([main], Manager.AgentList.Select(agent => agent.m_pCamera));

        hero.Position += new Vector3(1, 2, 3);
        Step();
        Assert.Equal(new(6, 2, -10), View);
        // The hero, now at (6, 2, 3), is in the middle of the 8 by 4 picture, so x and y are 4 and
        // 2; z is the distance from the camera, 3 + 10 = 13.
        Assert.Equal(new(4, 2, 13), Manager.CastWorldToUIPos(hero.Position));

        Manager.m_bIsPauseFollow = true;
        hero.Position += Vector3.Right;
        Step(3);
        Assert.Equal(6, View.x);
        Manager.m_bIsPauseFollow = false;
        Step();
        Assert.Equal(7, View.x);
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_level_camera_that_follows_nobody_stays()
    {
        EnterLevel(followsHero: false);
        Step(2);
        Assert.Equal(new(0, 0, -10), View);
    }

    [Fact]
    public void On_a_pad_the_scripts_set_up_widens_the_view()
    {
        var main = Stage.Look(4);
        KZScreenAdapter.isPad = true;
        KZCameraManager.InitCamera();
        // Look takes the whole height of the view and OrthographicSize is half of it, so 4 gives
        // the 2 here.
        Assert.Equal(2 / KZScreenAdapter.GetRealScreenAspectScale(), main.OrthographicSize);
    }

    [Fact]
    public void In_a_debug_battle_one_camera_draws_whatever_the_cutscenes_bring()
    {
        Stage.Look(4);
        KZBattleStatus.isDebugBattle = true;
        new SceneObject("States").Add<GameStateMgr>();
        Step();
        var debug = _drawing;
        // The shift binds tighter than the &, so this picks the single bit of the BattleEffect
        // layer, which the debug camera must not draw.
        Assert.Equal(0, debug.CullingMask.value & 1 << Layers.Find("BattleEffect"));
        for (var shot = 0; shot < 2; shot++)
        {
            DirectorCamera.cam = Stage.Look(4);
            Step();
            Assert.Equal((debug, debug), (_drawing, DirectorCamera.cam));
        }
    }

    [Fact]
    public void A_locked_object_keeps_its_place_before_the_camera_or_faces_it()
    {
        var camera = Stage.Look(4).Transform;
        var held = Lock(CameraLock.LockType.IsRotateArround);
        var sign = Lock(CameraLock.LockType.IsBillboardType);
        // This frame must come before the camera moves: the place to keep is the one relative to
        // the camera as it stands now, (1, 0, 10).
        Game.Step();
        camera.Position = new(0, 2, -10);
        camera.EulerAngles = new(0, 90, 0);
        Game.Step();
        // A turn of 90 degrees about y makes the camera's right -z and its forward +x, so the
        // offset (1, 0, 10) becomes (10, 0, -1); added to (0, 2, -10) that is (10, 2, -11).
        Assert.Equal((new(10, 2, -11), Quaternion.Euler(0, 90, 0)), (held.Position, held.Rotation), SamePose);
        Assert.Equal((Vector3.Right, Quaternion.LookRotation(camera.Position - Vector3.Right)), (sign.Position, sign.Rotation), SamePose);

        static Transform Lock(CameraLock.LockType type)
        {
            var locked = new SceneObject().Add<CameraLock>();
            locked.lType = type;
            locked.Transform.Position = Vector3.Right;
            return locked.Transform;
        }
    }

    [Fact]
    public void A_camera_effect_shows_and_afterwards_the_view_slides_back_to_the_hero()
    {
        var (main, hero) = EnterLevel();
        Step();
        Manager.m_bIsMovingCamera = true;
        main.Transform.Position += Vector3.Right * 3;
        Step(5);
        Assert.Equal(8, View.x);

        Manager.m_bIsMovingCamera = false;
        Step();
        Assert.Equal(8, View.x);
        hero.Position += Vector3.Right * 10;
        Step(5);
        // The hero is at 15 and the view was 3 ahead of him; five frames take 1 off that lead, so
        // 15 + 3 - 1 = 17.
        Assert.Equal(17, View.x, 0.01f);
        Step(30);
        Assert.Equal(15, View.x, 0.21f);
    }

    [Fact]
    public void In_a_battle_the_director_leads_and_the_battle_camera_converts()
    {
        var (main, hero) = EnterLevel();
        Step();
        KZBattleStatus.isInBattle = true;
        // No battle camera is registered yet, so the position comes back unconverted.
        Assert.Equal(hero.Position, Manager.CastWorldToUIPos(hero.Position));

        Manager.RegCameraAgent(DirectorCamera.renderCamera, false, KZCameraType._E_CAM_BATTLE);
        DirectorCamera.position = new(3, 0, -10);
        hero.Position += Vector3.Right;
        Step();
        Assert.Equal(new(3, 0, -10), main.Transform.Position);
        // The hero at x = 6 is 3 to the right of the battle view's centre, which is at 4 in the
        // picture: 4 + 3 = 7.
        Assert.Equal(7, Manager.CastWorldToUIPos(hero.Position).x, 0.001f);

        // The closing show is still a part of the battle.
        KZBattleStatus.isInBattle = false;
        KZBattleStatus.isExitingBattle = true;
        DirectorCamera.rotation = Quaternion.Euler(0, 0, 20);
        Step();
        Assert.Equal((DirectorCamera.position, DirectorCamera.rotation), (main.Transform.Position, main.Transform.Rotation), SamePose);
    }

    [Fact]
    public void Post_processing_stays_off_for_the_next_level_and_is_switched_on_the_camera_that_draws()
    {
        Manager.IsOpenPostProcessing = false;
        KZCameraManager.DestroyInstance();
        EnterLevel();
        Step();
        Assert.False(_drawing.Get<PostVolume>()!.Enabled);
        Manager.IsOpenPostProcessing = true;
        Assert.True(_drawing.Get<PostVolume>()!.Enabled);
    }

    [Fact]
    public void The_scripts_set_up_keeps_the_view_and_a_camera_track_does_not_undo_it()
    {
        var main = Stage.Look(4);
        main.Transform.EulerAngles = new(10, 0, 0);
        KZCameraManager.InitCamera();
        KZCameraManager.InitCamera();
        for (var frame = 0; frame < 3; frame++)
        {
            Step();
            Assert.Equal((main.Transform.Position, main.Transform.Rotation), (View, _drawing.Transform.Rotation), SamePose);
        }
        Assert.Equal(main.Transform.Position, DirectorCamera.position);
        var effects = Assert.Single(_drawing.GetAllBelow<Camera>(inactive: true), camera => camera != _drawing);
        Assert.Equal(1 << Layers.Find("BattleEffect"), effects.CullingMask.value);

        DirectorCamera.Enable();
        DirectorCamera.Disable();
        Step();
        // After InitCamera the director goes on drawing when a track ends. In a scene without that
        // call, Disable gives the picture back to the game camera.
        Assert.Equal((DirectorCamera.cam, true), (_drawing, DirectorCamera.isEnabled));
    }

    [Fact]
    public void A_camera_track_borrows_the_game_camera_and_gives_it_back_also_in_the_scene_after_a_battle()
    {
        var earlier = Stage.Look(4);
        DirectorCamera.EnableWithCam(earlier);
        // The director goes while it still holds the earlier camera; the Enable below has to take
        // up the new scene's camera instead.
        SceneObject.DestroyNow(DirectorCamera.current.Object);

        var main = Stage.Look(7);
        DirectorCamera.matchMainTransformWhenActive = true;
        DirectorCamera.Enable();
        Step();
        Assert.Equal((DirectorCamera.cam, 3.5f, main.Transform.Position), (_drawing, DirectorCamera.fieldOfView, View));
        Assert.Equal(_drawing, Camera.Main);
        DirectorCamera.Disable();
        Step();
        Assert.Equal(main, _drawing);

        main.OrthographicSize = 9;
        DirectorCamera.position = new(7, 0, -10);
        DirectorCamera.matchMainTransformWhenActive = false;
        DirectorCamera.ignoreFOVChanges = true;
        DirectorCamera.Enable();
        Step();
        // With matching off the director keeps the position set by hand, and with ignoreFOVChanges
        // also the 3.5 it had, although the game camera is at 9 by now.
        Assert.Equal((3.5f, new(7, 0, -10)), (DirectorCamera.fieldOfView, View));
    }

    [Fact]
    public void A_scene_has_one_director()
    {
        var first = DirectorCamera.current;
        var second = new SceneObject();
        second.Add<DirectorCamera>();
        Assert.False(second);
        Assert.Equal(first, DirectorCamera.current);
    }

    [Fact]
    public void Layers_move_by_their_ratio_or_with_the_camera_and_destroyed_ones_are_dropped()
    {
        var (_, hero) = EnterLevel();
        Layer(hero.Object, agent => agent.isBasic = true);
        var gone = Layer(new(), _ => { });
        var far = Layer(new(), agent => agent.ratio = 0.5f);
        var late = Layer(new(), agent => agent.delayTime = 1);
        var pet = Layer(new(), agent => agent.isFollowCamera = true);
        var moon = Layer(new(), agent =>
        {
            agent.isFollowCamera = true;
            agent.offset = new(1, 1, -20);
        });
        Step(2);
        SceneObject.DestroyNow(gone.Object);

        hero.Position += new Vector3(2, 4, 6);
        Step(2);
        // The hero, and the camera with him, moved by (2, 4) in x and y. far takes half, late is
        // still in its delay, pet goes along in full, and moon is the camera's place less its
        // offset: (7, 4, -10) - (1, 1, -20) = (6, 3, 10).
        Assert.Equal([new(1, 2, 0), new(0, 0, 0), new(2, 4, 0), new(6, 3, 10)], [far.Position, late.Position, pet.Position, moon.Position]);
        Step(30);
        hero.Position += Vector3.Right;
        Step();
        // The delay is over, and late moves only by the new step; what it missed is not made up.
        Assert.Equal(Vector3.Right, late.Position);

        hero.Position += Vector3.Right;
        // A second basic layer joins at the hero's place in the same frame as his move. late still
        // moves by exactly 1, so the move is neither lost nor counted twice.
        Layer(new(), agent =>
        {
            agent.isBasic = true;
            agent.Transform.Position = hero.Position;
        });
        Step();
        Assert.Equal(2 * Vector3.Right, late.Position);
        Assert.Empty(Game.Errors);
    }

    /// <summary>The layers are laid out around x = 0, where the scene's camera stands.</summary>
    [Fact]
    public void Layers_also_follow_the_camera_on_its_way_to_the_hero()
    {
        var (main, hero) = EnterLevel();
        // Taken before any frame, as the frames bring the camera to the hero: 5 - 0 = 5, so far
        // ends at 2.5.
        float way = hero.Position.x - main.Transform.Position.x;
        Layer(main.Object, agent => agent.isBasic = true);
        var far = Layer(new(), agent => agent.ratio = 0.5f);
        Step(2);
        Assert.Equal(way / 2, far.Position.x);
    }

    [Fact]
    public void The_free_camera_keeps_bobbing_after_a_frame_that_overshoots_an_end()
    {
        var follow = new SceneObject().Add<KZSmoothFollowHero>();
        new SceneObject().Add<KZCharacterHero>();
        follow.positionSmoothing = 100;
        Game.Step(8, 0.3f);
        var heights = new List<float>();
        for (var frame = 0; frame < 120; frame++)
        {
            Game.Step();
            heights.Add(follow.Transform.Position.y);
        }
        // Both ends are met exactly, so the height is held within them and does not stick at one.
        Assert.Equal((22, 28), (heights.Min(), heights.Max()));
        Assert.Equal(0, follow.Transform.EulerAngles.x);
    }

    static bool SamePose((Vector3 Position, Quaternion Rotation) a, (Vector3 Position, Quaternion Rotation) b) =>
        a.Position == b.Position && a.Rotation == b.Rotation;

    /// <summary>
    /// The object is off while author runs, so the agent becomes active only when its fields are
    /// set.
    /// </summary>
    static Transform Layer(SceneObject holder, Action<KZPallaxLayerAgent> author)
    {
        holder.SetActive(false);
        author(holder.Add<KZPallaxLayerAgent>());
        holder.SetActive(true);
        return holder.Transform;
    }

    /// <summary>A level camera with its agent, and the hero at the spawn point, x = 5.</summary>
    static (Camera Main, Transform Hero) EnterLevel(bool followsHero = true)
    {
        var main = Stage.Look(4);
        main.Object.SetActive(false);
        main.Object.Add<PostVolume>();
        var agent = main.Object.Add<KZCameraAgent>();
        agent.m_eCamType = KZCameraType._E_CAM_LEVEL;
        agent.m_bIsFollowHero = followsHero;
        main.Object.SetActive(true);

        var hero = new SceneObject("Hero").Add<KZCharacterHero>().Transform;
        hero.Position = KZEntityFactory.getInstance.m_vHeroSpawnPoint = new(5, 0, 0);
        KZBattleStatus.IsInLevel = true;
        new SceneObject("States").Add<GameStateMgr>();
        return (main, hero);
    }

    /// <summary>Fails unless exactly one camera draws in each frame.</summary>
    void Step(int frames = 1)
    {
        var drawn = new List<Camera>();
        Camera.AfterRender += drawn.Add;
        for (var i = 0; i < frames; i++)
        {
            drawn.Clear();
            Game.Step();
            _drawing = Assert.Single(drawn);
        }
        // A delegate made anew from the same list and method equals the one added, so this removes
        // it.
        Camera.AfterRender -= drawn.Add;
    }
}
