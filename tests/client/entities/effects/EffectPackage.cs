/*
 * Builds a temporary content package with two bundles, templates and tables, for tests that play
 * effects. The field initializer holds all the content as text, the constructor registers the
 * component types and packs it, and File gives the result, which a test based on EffectGame takes
 * as its package. Rows refer to each other by key across the tables: a trigger names a particle or
 * dynamic effect, which names a template and perhaps a chain of moves, and an event leads through
 * frames to parts. Renaming a row or a template therefore means changing each reference to it.
 */
using System;
using Engine;
using KZ;

namespace Tests;

/// <summary>A holder, a few templates, and rows of all effect tables that are named after what they show.</summary>
public sealed class EffectPackage : IDisposable
{
    /// <summary>
    /// Some entries are broken on purpose and must stay so: NoNode asks for a node "tail" that
    /// Holder.prefab lacks, Fly names a state and a clip that don't exist, Letters has no numbers
    /// in its MoveParam, and Circle names itself as its next move. The curve in Square.prefab runs
    /// from 0 to 1 with slopes 0 and 2, which as a cubic is the square of t, so half the time gives
    /// 0.25 and UpLate would be at 0.5 of its 2 units. Root and chest lie at heights -1 and 1, so
    /// the node an effect is bound to can be told from its position.
    /// </summary>
    readonly TemporaryContent _content = new()
    {
        ["templates/bundle.txt"] = "effects",
        ["templates/Holder.prefab"] = """
            <Object>
              <EffectHolder/>
              <KZPrefabNodeBindingComponent><nodes><i>#root</i><i>#chest</i></nodes></KZPrefabNodeBindingComponent>
              <Animator controller="States.asset"/>
              <ClipPlayer><clips><i>Wave.anim</i></clips></ClipPlayer>
              <Object name="root"><Transform position="0,-1,0"/></Object>
              <Object name="chest"><Transform position="0,1,0"/></Object>
              <Object name="Lamp"><ParticleSystem duration="0.1" loop="false" rate="0"/></Object>
            </Object>
            """,
        ["templates/States.asset"] = """
            <AnimatorController><layers><i><states>
              <i name="Idle" clip="Loop.anim"/><i name="Run" clip="Loop.anim"/><i name="Wave" clip="Wave.anim"/>
            </states></i></layers></AnimatorController>
            """,
        ["templates/Loop.anim"] = """<AnimationClip loop="true" length="1"/>""",
        ["templates/Wave.anim"] = """<AnimationClip length="1"/>""",
        ["templates/Sparks.prefab"] = """<Object><Transform position="7,7,7"/><ParticleSystem duration="1"/></Object>""",
        ["templates/Mark.prefab"] = """<Object><Transform rotation="0,0,30" scale="2,2,2"/></Object>""",
        ["templates/Still.prefab"] = """
            <Object>
              <KZGameEffectCtx EffectLength="0.5" EffectLengthType="_ANIM_LENGTH"/>
              <ClipPlayer clip="Wave.anim" playAutomatically="false"/>
            </Object>
            """,
        ["templates/Square.prefab"] = """
            <Object><KZAnimCurveComponent><curve><key t="0" v="0" out="0"/><key t="1" v="1" in="2"/></curve></KZAnimCurveComponent></Object>
            """,
        ["templates/Number.prefab"] = """
            <Object>
              <RectTransform anchorMin="0,0" anchorMax="0,0" position="9,9,0" scale="2,2,2"/>
              <KZGameEffectCtx EffectLength="5" EffectLengthType="_ANIM_LENGTH"/>
              <Object name="Text"><Label text="own"/><ClipPlayer clip="Wave.anim"/></Object>
            </Object>
            """,

        ["tables/bundle.txt"] = "tables",
        ["tables/SDConfig.txt"] = "{}",
        ["tables/SDOperateEffect.txt"] = TestTables.Json("""
            Restart: 'OpCode': 1, 'OpParam': 'Lamp'
            Hide: 'OpCode': 2, 'OpParam': 'Lamp'
            HideSelf: 'OpCode': 2, 'OpParam': 'Nowhere'
            """),
        ["tables/SDAnimatorEffect.txt"] = TestTables.Json("""
            Wave: 'AnimStateName': 'Wave', 'AnimStateResetName': 'Idle'
            Run: 'AnimStateName': 'Run', 'AnimStateResetName': 'Idle'
            Fly: 'AnimStateName': 'Fly'
            """),
        ["tables/SDLegacyAnimEffect.txt"] = TestTables.Json("""
            Wave: 'AnimName': 'Wave', 'AnimSpeed': 1
            SlowWave: 'AnimName': 'Wave', 'AnimSpeed': 0.5
            Fly: 'AnimName': 'Fly', 'AnimSpeed': 1
            """),
        ["tables/SDParticleEffect.txt"] = TestTables.Json("""
            Sparks: 'ResPath': 'Sparks.prefab', 'BindWay': 1
            Lasting: 'ResPath': 'Sparks.prefab', 'BindNodeName': 'chest', 'IsSelfDestroy': 1
            Plain: 'ResPath': 'Mark.prefab', 'BindWay': 1
            Slow: 'ResPath': 'Sparks.prefab', 'BindWay': 1, 'IsSelfDestroy': 1, 'MoveAttrs': 'Up|0|Up'
            Bolt: 'ResPath': 'Sparks.prefab', 'BindWay': 1, 'MoveAttrs': 'ToTarget'
            NoAsset: 'ResPath': '0', 'BindWay': 1
            NoNode: 'ResPath': 'Sparks.prefab', 'BindNodeName': 'tail'
            BadCell: 'ResPath': 'Sparks.prefab', 'BindWay': 1, 'MoveAttrs': 'Letters'
            """),
        ["tables/SDCameraEffect.txt"] = TestTables.Json("""
            Up: 'MoveAttrs': 'Up'
            UpTwice: 'MoveAttrs': 'Up,Up'
            Still: 'MoveAttrs': ''
            """),
        ["tables/SDDynamicEffect.txt"] = TestTables.Json("""
            Number: 'ResType': 1, 'ResPath': 'Number.prefab', 'BindWay': 1, 'InitStrategy': 1, 'ResParamKey': 'hp', 'IsAutoDestroy': 1
            Tag: 'ResType': 1, 'ResPath': 'Number.prefab', 'BindWay': 3, 'BindNodeName': 'root', 'InitStrategy': 1, 'ResParamKey': 'name'
            Banner: 'ResType': 1, 'ResPath': 'Number.prefab', 'BindWay': 0
            Mark: 'ResType': 2, 'ResPath': 'Mark.prefab', 'BindWay': 3, 'BindNodeName': 'chest', 'IsAutoDestroy': 1
            Loose: 'ResType': 2, 'ResPath': 'Mark.prefab', 'BindWay': 0
            Still: 'ResType': 2, 'ResPath': 'Still.prefab', 'BindWay': 0
            Slow: 'ResType': 2, 'ResPath': 'Still.prefab', 'BindWay': 0, 'IsAutoDestroy': 1, 'MoveAttrs': 'Up|Up'
            """),
        ["tables/SDEffectMove.txt"] = TestTables.Json("""
            Up: 'MoveType': 2, 'MoveParam': '0,2,0', 'MoveDuration': 1
            UpLate: 'MoveType': 2, 'MoveParam': '0,2,0', 'MoveDuration': 1, 'HasCurve': 1, 'AnimCurv': 'Square.prefab'
            Right: 'MoveType': 1, 'MoveParam': '2,0,0', 'MoveSpeed': 3, 'MoveDuration': 500
            RightThenUp: 'MoveType': 1, 'MoveParam': '1,0,0', 'MoveSpeed': 1, 'MoveDuration': 250, 'NextMoveID': 'Up'
            ToTarget: 'MoveType': 4, 'MoveTarget': 2, 'MoveDuration': 1
            Instant: 'MoveType': 2, 'MoveParam': '0,2,0', 'MoveDuration': 0
            Route: 'MoveType': 5, 'MoveDuration': 250, 'NextMoveID': 'Up'
            Circle: 'MoveType': 2, 'MoveParam': '0,2,0', 'MoveDuration': 1, 'NextMoveID': 'Circle'
            Letters: 'MoveType': 2, 'MoveParam': 'a,b,c'
            """),
        ["tables/SDEffectTrigger.txt"] = TestTables.Json("""
            Sparks: 'ParticleID': 'Sparks'
            Late: 'ParticleID': 'Sparks', 'ParticleDelay': 500
            Plain: 'ParticleID': 'Plain'
            Mark: 'DynamID': 'Mark'
            Banner: 'DynamID': 'Banner'
            """),
        ["tables/SDInterEventPart.txt"] = TestTables.Json("""
            Timed: 'PartDurationType': 1, 'PartDuration': 500, 'FunID': 1, 'ResID': 'Mark', 'HolderType': 2
            AtOnce: 'PartDurationType': 5
            ByEffect: 'PartDurationType': 2, 'FunID': 1, 'ResID': 'Sparks'
            ByLateEffect: 'PartDurationType': 2, 'FunID': 1, 'ResID': 'Late'
            ByHalf: 'PartDurationType': 4, 'PartDuration': 5000, 'FunID': 1, 'ResID': 'Sparks'
            ByLateHalf: 'PartDurationType': 4, 'PartDuration': 5000, 'FunID': 1, 'ResID': 'Late'
            EndsEarly: 'PartDurationType': 4, 'PartDuration': 5000, 'FunID': 1, 'ResID': 'Plain'
            NoTime: 'PartDurationType': 1, 'PartDuration': 0
            NoEffect: 'PartDurationType': 2
            NoProgress: 'PartDurationType': 4, 'PartDuration': 5000
            WithoutMove: 'PartDurationType': 3
            Self: 'PartDurationType': 6
            """),
        ["tables/SDInterEventFrame.txt"] = TestTables.Json("""
            First: 'Part1ID': 'AtOnce'
            Second: 'Part1ID': 'AtOnce', 'Part2ID': 'Timed'
            """),
        ["tables/SDInterEventIndex.txt"] = TestTables.Json("Event: 'FrameStart': 'First'"),
    };

    /// <summary>
    /// The initializer of _content has run before this body, so the whole text is in place and only
    /// registering and packing remain.
    /// </summary>
    public EffectPackage()
    {
        // The templates name components by their plain type names, and these come from two
        // assemblies: KZGameEffectCtx and its like from the game, EffectHolder from the tests.
        // Both have to be known before a template is loaded. A new component from a third assembly
        // needs its entry here as well.
        Modules.Add(typeof(KZGameEffect).Assembly, typeof(EffectPackage).Assembly);
        // Packing comes last, after everything has been entered. An entry added to _content later
        // wouldn't be part of what has been packed here, so new templates and rows belong in the
        // initializer.
        _content.Pack();
    }

    /// <summary>
    /// The package as the string that the constructor of EffectGame expects. It belongs to this
    /// object, so use it only between construction and Dispose.
    /// </summary>
    public string File => _content.Package;

    /// <summary>
    /// Ends the life of the temporary content, so games that run on the package should be disposed
    /// of first.
    /// </summary>
    public void Dispose() => _content.Dispose();
}
