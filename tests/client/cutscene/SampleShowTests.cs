/*
 * Plays the sample's cutscenes with real heroes and foes and checks that the scene is left as it
 * was found. The constructor loads sound, stage and camera and sets up the cast. Create then
 * copies a cutscene and binds actors to its empty groups, and Play runs one section frame by frame
 * to its end. State condenses camera, look and figures into numbers that can be compared before,
 * during and after a show. Events sent to the figures are gathered in a list that a test clears
 * before it reads it.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>The sample's cutscenes that belong to no skill, played on the quay by the whole cast.</summary>
public sealed class SampleShowTests : EffectGame, IClassFixture<SamplePackage>
{
    /// <summary>
    /// Ids below this number are heroes and ids above it are foes. The number itself would fall
    /// into neither group.
    /// </summary>
    const int FirstFoe = 200;

    readonly KZCharacterBase[] _heroes, _foes;

    /// <summary>The events that figures were sent.</summary>
    readonly List<string> _heard = [];

    public SampleShowTests(SamplePackage sample) : base(sample.File, TestGame.Frame)
    {
        SoundEngine.LoadPackage("Lake.pck", out _);
        SoundEngine.LoadBank("Battle");
        SoundEngine.LoadBank("Level");
        // The present camera has to go at once, before the stage is copied in and InitCamera runs,
        // so that it isn't there when the camera is set up.
        SceneObject.DestroyNow(Camera.Object);
        SceneObject.Copy(Resources.Load<SceneObject>("Quay/Stage")!);
        PostProcessingUtils.AddPostProcessingComponent();
        KZCameraManager.InitCamera();

        int[] ids = [.. SDCharacter.GetIntEleMap()!.Keys];
        // Heroes stand at -1, -2 and so on and foes at 1, 2 and so on, which leaves the middle
        // free. The slot is also the index by which Create picks a figure.
        _heroes = [.. ids.Where(id => id < FirstFoe).Select((id, slot) => Place(CreateHero(id), -1 - slot))];
        _foes = [.. ids.Where(id => id > FirstFoe).Select((id, slot) => Place(Factory.CreateMonsterWithId(id, true)!, 1 + slot))];
        Step(2);
    }

    static KZEntityFactory Factory => KZEntityFactory.getInstance;

    /// <summary>The camera, the time scale, the look, and how the figures stand, rounded to hundredths.</summary>
    float[] State
    {
        get
        {
            var look = CPostProcessDefine.GetPostProcessPtr()!.Profile!;
            var (bloom, grading) = (look.Get<Bloom>()!, look.Get<ColorGrading>()!);
            // The camera's position comes first and then nine numbers per figure, for position,
            // forward and scale, with heroes before foes. The order stays fixed, so two states can
            // be compared number by number.
            var places = _heroes.Concat(_foes).Select(figure => figure.Transform)
                .SelectMany(body => (Vector3[])[body.Position, body.Forward, body.LocalScale])
                .Prepend(DirectorCamera.position)
                .SelectMany(place => (float[])[place.x, place.y, place.z]);
            float[] all =
            [
                DirectorCamera.fieldOfView, Time.Scale, bloom.intensity.value, bloom.threshold.value, grading.saturation.value, .. places,
            ];
            return Array.ConvertAll(all, number => MathF.Round(number, 2));
        }
    }

    [Fact]
    public void Every_show_ends_as_it_began()
    {
        // Several rows may name the same path, hence the Distinct below.
        string[] shows =
        [
            .. Rows<SDChapterReel>(SDChapterReel.GetStrEleMap()!).Select(row => row.ReelResPath),
            .. Rows<SDBattleEffect>(SDBattleEffect.GetStrEleMap()!).Select(row => row.ReelEffectPath),
            .. Rows<SDBattleShufflePos>(SDBattleShufflePos.GetIntEleMap()!).Select(row => row.LeftReelPath),
            .. new[] { "Meet", "BossArrives", "GateOpens" }.Select(name => $"BundleResources/Reel/Level/{name}.prefab"),
        ];
        foreach (var path in shows.Distinct())
        {
            var show = Create(path);
            // Both are taken after Create, so the cutscene's own objects are already counted. A
            // single additional object isn't enough to count as something seen; it takes two, or a
            // change of State.
            var (state, objects) = (State, ObjectCount);
            var seen = false;
            Play(show, "default", () => seen |= !State.SequenceEqual(state) || ObjectCount > objects + 1);
            Assert.True(seen, $"{path} shows nothing");
            // This cutscene leaves the camera moved, and the end of the battle moves it back.
            if (path.EndsWith("ShowOff.prefab")) DirectorCamera.position -= new Vector3(0.15f, 0, 0);
            Assert.True(State.SequenceEqual(state), $"{path} ends with {string.Join(' ', State)}, not {string.Join(' ', state)}");
            // The copy is destroyed at once, so that it doesn't enter the object count of the next
            // show.
            SceneObject.DestroyNow(show.Object);
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Turns_go_to_and_fro_around_the_middle_and_the_last_show_leads_home()
    {
        var turns = new[] { "LeftTurn2", "RightTurn4", "LeftTurn4" }
            .ToDictionary(name => name, name => Create(SDHelper.GetSDConfigValueString("BattleReel" + name)));
        var places = new List<float>();
        foreach (var name in new[] { "LeftTurn2", "RightTurn4", "LeftTurn4", "RightTurn4", "LeftTurn4" })
        {
            // The cutscenes are made once and two of them are played twice, so each is rewound
            // before it plays.
            turns[name].Rewind();
            Play(turns[name], "default");
            places.Add(MathF.Round(DirectorCamera.position.x, 3));
        }
        Play(Create("BundleResources/Reel/ShowOff.prefab"), "default");
        places.Add(MathF.Round(DirectorCamera.position.x, 3));
        // ShowOff starts here from -0.15 and ends at 0, a move of 0.15. That is the same amount
        // that the test of all shows takes back after it.
        Assert.Equal([-0.15f, 0.15f, -0.15f, 0.15f, -0.15f, 0], places);
    }

    [Fact]
    public void Every_figure_is_hit_dies_comes_cheers_and_reels_where_it_stands()
    {
        foreach (var figure in _heroes.Concat(_foes))
        {
            var model = figure.runData.sdCharModel!;
            var status = Create(model.StdStatusReelPrefab);
            status.SetGroupActorOfName("self", figure.Object);
            // A clip must be long enough for its animation, with a thousandth to spare for
            // rounding, or the movement would be cut off.
            foreach (var clip in status.GetAllBelow<PlayAnimatorClip>())
                Assert.InRange(clip.animationClip!.Length, 0.1f, clip.length + 0.001f);
            _heard.Clear();
            // GetHit comes twice in a row to show that a section can be played again after a
            // rewind.
            foreach (var section in new[] { model.GetHit, model.GetHit, "Stun", model.Dead, model.SpawnEnter, model.Exit })
            {
                // The figure is raised by one before each section, so a reel that puts it at a
                // fixed place, or back at an earlier one, is caught by the check in each frame.
                figure.Transform.Position += Vector3.Up;
                var place = figure.Transform.Position;
                status.RewindNoUndo();
                Play(status, section, () => Assert.Equal(place, figure.Transform.Position));
            }
            // Over the six sections together, figures of type 2 get no event and the others
            // exactly one.
            Assert.Equal(figure.SDData.Type == 2 ? [] : ["DissolvingChar"], _heard);
        }
        Assert.Empty(Complaints);
    }

    static IEnumerable<T> Rows<T>(IDictionary table) => table.Values.Cast<T>();

    static KZCharacterBase CreateHero(int id)
    {
        var data = new KZCharacterData(id, pos: 0, Utils.GenerateNextID(), mainHero: false);
        data.LoadFromVirginalSD();
        return Factory.CreateMateWithID(data, true)!;
    }

    KZCharacterBase Place(KZCharacterBase figure, float x)
    {
        figure.Transform.Position = new(x, 0, 0);
        figure.reelEvents = (type, _) => _heard.Add($"{type}");
        return figure;
    }

    /// <summary>A copy with actors for all groups that battles and levels bind.</summary>
    Cutscene Create(string path)
    {
        var cutscene = ResourcesLoad.LoadInstantiate(path)!.Get<Cutscene>()!;
        // Groups that already have an actor in the prefab keep it.
        foreach (var group in cutscene.groups.OfType<ActorGroup>().Where(group => !group.actor))
        {
            // If the first digit in the name is 0, the last character counts, so "Self02" gives
            // index 1. Otherwise the first character counts, so a name that begins with 2 also
            // gives 1. For names such as "boss" the result is meaningless, but their cases below
            // don't use it.
            var number = group.name.FirstOrDefault(char.IsDigit) is '0' ? group.name[^1] - '1' : group.name[0] - '1';
            group.actor = group.name switch
            {
                "self" => _heroes[0].Object,
                "element" or "boss" => _foes[0].Object,
                "Gate" or "Main_Pos" => new(group.name),
                _ when group.name.StartsWith("Self") => _heroes[number].Object,
                _ => _foes[number].Object,
            };
        }
        return cutscene;
    }

    /// <summary>Plays a section to its end, and looks on in each frame.</summary>
    void Play(Cutscene cutscene, string section, Action? look = null)
    {
        var ends = 0;
        Assert.True(cutscene.PlaySection(section, WrapMode.Once, () => ends++), $"{cutscene.Name} {section}");
        // The limit keeps a show that never reports its end from looping for ever. With a length
        // of 2 and frames of 0.1 it would be 22 frames.
        for (var frames = (int)(cutscene.length / TestGame.Frame) + 2; ends == 0 && frames > 0; frames--)
        {
            Step();
            look?.Invoke();
        }
        // Two more frames give a second report of the end time to arrive, so the check catches
        // both a missing and a repeated one.
        Step(2);
        Assert.Equal(1, ends);
    }
}
