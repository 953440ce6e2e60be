/*
 * Checks how KZReelBuilder.BuildReel carries reel data, written as strings and numbers, over to
 * the clips and tracks of a cutscene. The constructor stocks `_data` with a curve, an audio and a
 * prefab, which configurations refer to by name. A test of the builder first puts a bare clip on
 * the track, then lets BuildReel apply the data, and at last looks at the same clip object or its
 * track. One test leaves the builder out and only fills a map of the data. Stage and data are
 * shared within a single test only, as xUnit makes a new instance for every test and every row.
 */
using System;
using System.Collections;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>Records that are filled member by member, as scripts do it. The group "self" has one track, "Track".</summary>
public sealed class ClipSetterTests : IDisposable
{
    const string Group = "self", Track = "Track";

    readonly ClipStage _stage = new();
    readonly KZSkillReelData _data = new();

    public ClipSetterTests()
    {
        // A constant 7 can't be mistaken for a straight curve from 0 to 1, so a 7 in a result
        // proves that the curve was found by its name.
        var curve = new SceneObject().Add<KZAnimCurveComponent>();
        curve.curve = Curve.Constant(7);
        _data.AddUsingAnimCurve("Seven", curve);
        // The numbers 1 have to arrive as booleans: the row "Swing" expects AutoExit as
        // isStopOnExit=True and OnActor as isOnActor=True.
        _data.AddUsingAudioConfig("Swing", new() { AudioName = "Play_Swing", AutoExit = 1, Volume = 0.5f, Stereo = 0.2f, OnActor = 1 });
        _data.AddUsingDataPrefab("Slash", new()
        {
            targetPrefab = new("Fx"),
            IsBind = 1,
            BindNodeName = "hand",
            BindRotation = 1,
            InsideBip = 1,
            PositionOffset = "1,2,3",
            RotationOffset = "0,90,0",
            ScaleOffset = "2,2,2",
        });
        // A group without this setting has its tracks switched off, as the row with a null group
        // shows below. The test of the switches clears it to start from nothing.
        _data.AddActorGroupDefault(Group, 1);
    }

    /// <summary>
    /// The clip is added by its runtime type, because the rows give a Type and no type argument.
    /// Validate comes last, when track and clip are both in the hierarchy.
    /// </summary>
    ActionClip AddClip(Type type)
    {
        var track = ClipStage.Below(_stage.Cutscene.groupsRoot.Find(Group)!, Track).Add<ActorActionTrack>();
        var clip = (ActionClip)track.Object.Add(type);
        _stage.Cutscene.Validate();
        return clip;
    }

    /// <summary>
    /// The name "Values" ties three things together: the configuration's own ID, its key in the
    /// data and the Reset of the replacement that points to it. The fault messages are expected to
    /// contain it too.
    /// </summary>
    void Build(KZReelClipConfigData config)
    {
        config.EventConfigID = "Values";
        _data.SetUsingClipConfigs(["Values"], [config]);
        _data.SetReplaceActorClips([new() { ActorName = Group, TrackName = Track, Reset = "Values" }]);
        KZReelBuilder.BuildReel(_stage.Cutscene, _data);
    }

    /// <summary>The values of a clip's public fields, each like "length=2". A curve is written as its value at 0.25.</summary>
    static string[] ValuesOf(ActionClip clip) =>
        [.. clip.GetType().GetFields().Where(field => !field.IsLiteral).Select(field => $"{field.Name}={Text(field.GetValue(clip))}")];

    /// <summary>
    /// The order of the cases matters: a string is also an IEnumerable, so it must be caught before
    /// the lists or "Fx" would become "F+x". Null falls through to the last case and gives an empty
    /// text.
    /// </summary>
    static string Text(object? value) => value switch
    {
        Curve curve => $"{curve.Evaluate(0.25f)}",
        Transform place => place.Name,
        string text => text,
        IEnumerable list => string.Join('+', list.Cast<object>()),
        _ => $"{value}",
    };

    // Type and values of a configuration, the clip to which it is applied, and the fields that it changes. ValuesOf explains their form.
    [Theory]
    [InlineData("MoveBy", "1,2,3", typeof(CTranslateBy), "curve=7 translation=(1, 2, 3)")]
    [InlineData("MoveTo", "1,2,3", typeof(CTranslateTo), "curve=7 targetPosition=(1, 2, 3)")]
    [InlineData("MoveOffset", "1,2,3", typeof(CTranslateOffset), "curve=7 offsetPosition=(1, 2, 3)")]
    [InlineData("MoveAxis", "y,0.5", typeof(CTranslateAxisOffset), "axis=Y curve=7 offsetPosition=(0, 0.5, 0)")]
    [InlineData("MoveAxis", "2,0.5", typeof(CTranslateAxisOffset), "axis=Z curve=7 offsetPosition=(0, 0, 0.5)")]
    [InlineData("MatchAxis", "target,ALL,1,2,3", typeof(CMatchAxisToTarget),
        "curve=7 matchAxis=ALL positionOffset=(1, 2, 3) targetObjectActorName=target")]
    [InlineData("MatchRotate", "target,Y,90", typeof(CMatchRotateToTarget),
        "curve=7 matchAxis=Y rotationOffset=(0, 90, 0) targetObjectActorName=target")]
    [InlineData("RotateBy", "1,2,3", typeof(CRotateBy), "curve=7 rotation=(1, 2, 3)")]
    [InlineData("RotateTo", "1,2,3", typeof(CRotateTo), "curve=7 targetRotation=(1, 2, 3)")]
    [InlineData("Animation", "Attack,Idle", typeof(PlayAnimatorStateClip), "animationStateExitName=Idle animationStateName=Attack")]
    [InlineData("Audio", "Swing", typeof(PlayWWiseAudio),
        "audioEventName=Play_Swing isOnActor=True isStopOnExit=True stereoPan=0.2 volume=0.5")]
    [InlineData("Audio", "Nothing", typeof(PlayWWiseAudio), "")]
    [InlineData("CameraSize", "2.7", typeof(CFovOrSize), "curve=7 fovSize=2.7")]
    [InlineData("CameraSize", "2.7", typeof(CBackFovOrSize), "curve=7 fovSize=2.7")]
    [InlineData("CameraSize", "2.7", typeof(AttachDataPrefab), "")]
    [InlineData("BulletTime", "0.5", typeof(TimeScaleLerp), "scale=0.5")]
    [InlineData("TimeScale", "0.5", typeof(CTimeScaleLerp), "curve=7 scale=0.5")]
    [InlineData("DataPrefab", "Slash", typeof(AttachDataPrefab), "bindNodeName=hand isBind=True isBindRotation=True isInsideBip=True "
        + "localRotation=(0, 90, 0) localScale=(2, 2, 2) positionOffset=(1, 2, 3) targetPrefab=Fx")]
    [InlineData("ScaleTo", "1,2,3", typeof(CScaleTo), "curve=7 targetScale=(1, 2, 3)")]
    [InlineData("ScaleBy", "1,2,3", typeof(CScaleBy), "curve=7 scale=(1, 2, 3)")]
    [InlineData("OperateNode", "Root,2", typeof(OperateChildNode), "nodeName=Root opCode=_OPCODE_ENABLE")]
    [InlineData("OM_Node", "Root,3,2,0.5", typeof(OperateModelNode),
        "fadeDuration=0.5 fadeMode=Reset nodeName=Root opCode=_OPCODE_DISABLE")]
    [InlineData("Event", "GetHit,a,0.5|103,b,0|Showing", typeof(PushActorEvent),
        "actorEventParams=a+b actorEventPoss=0.5+0 actorEventTypes=GetHit+BATTLE_HUD_HIDE")]
    [InlineData("Transparent", "0.5", typeof(ShaderTransparent), "transparent=0.5")]
    public void A_configuration_sets_these_values_of_its_clip(string type, string initialize, Type kind, string expected)
    {
        var clip = AddClip(kind);
        // The snapshot must be taken before Build, since the builder changes this very clip. A
        // value equal to the clip's default drops out of the comparison, so the rows use values
        // that differ from it.
        var before = ValuesOf(clip);
        // CurveType -1 makes the builder take the curve named by Curve. Without it the clip gets a
        // straight one, see the test of the second movement.
        Build(new() { Type = type, Initialize = initialize, CurveType = -1, Curve = "Seven" });
        // An empty expectation means that nothing changed: an unknown audio is passed over, as is
        // a CameraSize on a clip without such a field. In the Event row 103 is read as
        // BATTLE_HUD_HIDE, and "Showing", which lacks its other parts, adds no entry to the three
        // lists.
        Assert.Equal(expected, string.Join(' ', ValuesOf(clip).Except(before).Order(StringComparer.Ordinal)));
    }

    /// <summary>
    /// The faults are an unknown type, a type that doesn't suit the clip, a bad number, a bad axis,
    /// a missing prefab, a fractional code and an event name in the wrong case. Unlike an unknown
    /// audio, a missing prefab is an error.
    /// </summary>
    [Theory]
    [InlineData("Unknown", "1", typeof(CTranslateBy))]
    [InlineData("MoveBy", "1,2,3", typeof(CTranslateTo))]
    [InlineData("MoveBy", "1,2,x", typeof(CTranslateBy))]
    [InlineData("MoveAxis", "w,1", typeof(CTranslateAxisOffset))]
    [InlineData("DataPrefab", "Nothing", typeof(AttachDataPrefab))]
    [InlineData("OperateNode", "Root,1.5", typeof(OperateChildNode))]
    [InlineData("Event", "gethit,a,0", typeof(PushActorEvent))]
    public void A_faulty_configuration_is_named_and_the_cutscene_still_plays(string type, string initialize, Type kind)
    {
        AddClip(kind);
        var fault = Assert.Throws<InvalidDataException>(() => Build(new() { Type = type, Initialize = initialize }));
        Assert.Contains($"{Group}/{Track}: ", fault.Message);
        Assert.Contains($"Values ({type}: '{initialize}')", fault.Message);
        // The exception reaches the caller, yet the cutscene must not be left half built in a way
        // that keeps it from playing.
        Assert.True(_stage.Cutscene.Play());
    }

    [Fact]
    public void A_node_that_is_operated_without_a_fade_loses_the_one_of_the_template()
    {
        var clip = (OperateChildNode)AddClip(typeof(OperateChildNode));
        // The clip gets a fade before the build, so that None afterwards can only come from the
        // configuration, whose two parts "Root,2" name no fade.
        clip.fadeMode = FadeMode.Default;
        Build(new() { Type = "OperateNode", Initialize = "Root,2" });
        Assert.Equal(FadeMode.None, clip.fadeMode);
    }

    [Fact]
    public void A_second_movement_has_its_own_window_and_curve()
    {
        var clip = (CTranslateOffset)AddClip(typeof(CTranslateOffset));
        var config = new KZReelClipConfigData
        {
            Type = "MoveOffset",
            Initialize = "1,2",
            Curve = "Seven",
            SecondEvent = "0.25,0.75",
            SecondInitialize = "0,1,0",
            SecondCurveType = 1,
            SecondCurve = "Seven",
        };
        Build(config);
        // "1,2" has only two numbers and gives a zero offset instead of a fault. CurveType is left
        // out, so Curve is ignored and the value at 0.25 is 0.25, not 7.
        Assert.Equal((Vector3.Zero, 0.25f), (clip.offsetPosition, clip.curve!.Evaluate(0.25f)));
        Assert.Equal((true, 0.25f, 0.75f), (clip.hasTwo, clip.startPercent, clip.endPercent));
        // For the second movement the type 1 does lead to the named curve, hence 7 even at 0.
        Assert.Equal((Vector3.Up, 7), (clip.offset2Positon, clip.curve2!.Evaluate(0)));
    }

    [Fact]
    public void Own_clips_give_way_to_resets_and_these_to_replacements()
    {
        var clip = (CTranslateOffset)AddClip(typeof(CTranslateOffset));
        clip.hasTwo = true;
        _data.AddUsingClip("first", new() { TrackName = Track, ClipInOut = "3,6", Reset = "Own" });
        // The track has a single clip, so only the first of the two ids finds one. The times "9,9"
        // must not show up in any state.
        _data.AddUsingClip("second", new() { TrackName = Track, ClipInOut = "9,9" });
        _data.AddUsingClipConfig("Own", new() { Type = "MoveOffset", Initialize = "1,0,0" });
        _data.AddActorClip(Group, new() { clipIds = ["first", "second"] });
        // Builds again on the same cutscene with all data added so far, so each call shows what
        // the newest layer overrides.
        string State()
        {
            KZReelBuilder.BuildReel(_stage.Cutscene, _data);
            return $"{clip.startTime:0.0}-{clip.endTime:0.0} {clip.offsetPosition.x} {clip.curve!.Evaluate(0.25f)}";
        }

        // "3,6" are a start and a length in frames, 30 to the second: 3/30 = 0.1, and 0.1 + 6/30 =
        // 0.3.
        Assert.Equal("0.1-0.3 1 0.25", State());
        var reset = new KZReelClipReset();
        reset.AddReelClipResetData(new() { TrackName = Track, Type = "MoveOffset", Initialize = "2,0,0", Curve = "Seven" });
        _data.AddActorClipReset(Group, reset);
        Assert.Equal("0.1-0.3 2 7", State());
        // It was set to true at the beginning. A configuration without a second event has to
        // switch the second movement off.
        Assert.False(clip.hasTwo);
        // This entry belongs to another group and must leave the clip of "self" alone, though the
        // track has the same name.
        _data.AddReplaceActorClip(new() { ActorName = "target", TrackName = Track, ClipInOut = "0,1" });
        _data.AddReplaceActorClip(new() { ActorName = Group, TrackName = Track, ClipInOut = "30,15" });
        // The replacement has times but no values: 30/30 = 1.0 and 1.0 + 15/30 = 1.5, while offset
        // 2 and curve 7 stay from the reset.
        Assert.Equal("1.0-1.5 2 7", State());
    }

    /// <summary>
    /// A track named in the operation follows the code, whatever its group says, and is on if there
    /// is no code. Other tracks follow the group, and the code means nothing to them. Several names
    /// are separated by "|".
    /// </summary>
    [Theory]
    [InlineData(1, null, 1, true)]
    [InlineData(0, null, 1, false)]
    [InlineData(1, Track, 0, false)]
    [InlineData(0, "Other|" + Track, 1, true)]
    [InlineData(0, Track, null, true)]
    [InlineData(null, null, 1, false)]
    public void A_track_is_switched_with_its_group_or_by_itself(int? group, string? operated, int? code, bool isOn)
    {
        var clip = AddClip(typeof(CTranslateBy));
        _data.actorGroupDefault.Clear();
        if (group is { } setting) _data.AddActorGroupDefault(Group, setting);
        if (operated is not null) _data.AddActorOperationTrack(Group, operated);
        if (code is { } state) _data.AddActorOperationTrackCode(Group, state);
        KZReelBuilder.BuildReel(_stage.Cutscene, _data);
        Assert.Equal(isOn, clip.parent!.isActive);
    }

    [Fact]
    public void Arrays_that_dont_fit_leave_a_map_as_it_was()
    {
        _data.SetPlayAudios(["self", "target"], ["Swing", "Hit"]);
        Assert.Throws<ArgumentException>(() => _data.SetPlayAudios(["self"], []));
        // Both arrays have the same length here, so it is the repeated key that is refused. The
        // old entries must survive, which means that the map can't be cleared before the new ones
        // are checked.
        Assert.Throws<ArgumentException>(() => _data.SetPlayAudios(["self", "self"], ["Hit", "Hit"]));
        Assert.Throws<ArgumentException>(() => _data.AddPlayAudio("self", "Hit"));
        Assert.Equal(["Swing", "Hit"], _data.playAudios.Values);
        // Two empty arrays do fit each other, and they replace the content with nothing.
        _data.SetPlayAudios([], []);
        Assert.Empty(_data.playAudios);
    }

    public void Dispose() => _stage.Dispose();
}
