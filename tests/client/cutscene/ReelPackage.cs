/*
 * Packs a small set of prefabs and tables into a temporary package, whose path tests take from
 * File. The tables are linked by ids: Blow in SDSkillPerformance names the reel Melee, whose
 * SDReelBuild row leads through SDReelPath to Skill.prefab, through ReelTemplateID to the track
 * rules, and through its clip groups to rows of SDReelClip. The Reset of a clip row names a row of
 * SDReelClipConfig, and effect and audio ids lead to SDAttachDataPrefab and SDAudioConfig.
 * Construction does the packing, so an instance is ready at once and must be disposed after use.
 */
using System;
using KZ;

namespace Tests.client.cutscene;

/// <summary>The template of a skill's cutscene, and the rows that make "Blow" out of it.</summary>
public sealed class ReelPackage : IDisposable
{
    /// <summary>
    /// Names in the tables have to match object names in Skill.prefab, so a rename must be made in
    /// both. The rows differ to cover several cases. ClipGroup1 and ClipGroup5 name the clip rows
    /// 3, 4, 5, 6 and 9, while the '0' of ClipGroup2 has no row. ClipInOut occurs as '15,30', as
    /// '6-9', as a single '0' and not at all. Template row 2 belongs to Other, so a choice by Melee
    /// must pass it over. Move occurs under self, target and pet, so a track is only identified
    /// together with its actor. Plain has no performance row.
    /// </summary>
    readonly TemporaryContent _content = new()
    {
        ["settings/game.txt"] = "",
        ["templates/bundle.txt"] = "reels",
        ["templates/Skill.prefab"] = """
            <Object>
              <Cutscene length="2"/>
              <Object name="__GroupsRoot__">
                <Object name="DirectorCamera"><DirectorGroup/>
                  <Object name="Blur"><DirectorActionTrack/><ScreenBlur Speed="0.5" length="1"/></Object>
                  <Object name="Still"><DirectorActionTrack/><ScreenBlur length="1"/></Object>
                </Object>
                <Object name="self"><ActorGroup actor="#Self"/>
                  <Object name="Move"><ActorActionTrack/><CTranslateOffset length="2"/></Object>
                  <Object name="PlayAnimation"><AnimatorTrack/><PlayAnimatorStateClip length="1"/></Object>
                  <Object name="PlayEffect_1"><ActorActionTrack/><AttachDataPrefab length="1"/></Object>
                  <Object name="PlayEffect_2"><ActorActionTrack/><AttachDataPrefab length="1" bindNodeName="hand"/></Object>
                  <Object name="PlayAudio_2"><ActorActionTrack/><PlayWWiseAudio length="1"/></Object>
                  <Object name="Turn"><ActorActionTrack/><CRotateBy length="1"/></Object>
                </Object>
                <Object name="target"><ActorGroup/>
                  <Object name="Move"><ActorActionTrack/><CTranslateOffset length="2"/></Object>
                  <Object name="PlayAnimation"><AnimatorTrack/><PlayAnimatorStateClip animationStateName="Old" length="1"/></Object>
                  <Object name="PlayEffect_1"><ActorActionTrack/><AttachDataPrefab targetPrefab="#Self" length="1"/></Object>
                  <Object name="PlayEffect_2"><ActorActionTrack/>
                    <AttachDataPrefab targetPrefab="#Self" removePrefabWhenExit="false" length="1"/>
                  </Object>
                </Object>
                <Object name="pets">
                  <Object name="pet"><ActorGroup actor="#Self"/>
                    <Object name="Move"><ActorActionTrack/><CTranslateOffset length="2"/></Object>
                  </Object>
                </Object>
              </Object>
              <Object name="Self"/>
            </Object>
            """,
        ["templates/Curves/Smooth.prefab"] = """
            <Object><KZAnimCurveComponent><curve><key t="0" v="0"/><key t="1" v="2"/></curve></KZAnimCurveComponent></Object>
            """,
        ["templates/Curves/Hop.prefab"] = """
            <Object><KZAnimCurveComponent><curve><key t="0" v="3"/></curve></KZAnimCurveComponent></Object>
            """,
        ["templates/Fx_Slash.prefab"] = "<Object/>",

        ["tables/bundle.txt"] = "tables",
        ["tables/SDBattleReel.txt"] = TestTables.Json("""
            Blow: 'SectionName': 'default'
            Plain: 'PerformanceType': 0
            """),
        ["tables/SDSkillPerformance.txt"] = TestTables.Json("""
            Blow: 'ReelID': 'Melee', 'ANMEnter': 'self,Attack|target,Dodge', 'ANMExit': 'self,Idle',
              'EffectID': 'self,Slash|target,Slash', 'AudioID': 'self,Swing,Hit'
            """),
        ["tables/SDReelBuild.txt"] = TestTables.Json("""
            Melee: 'ReelPathID': 'Skill', 'ReelTemplateID': 'Melee', 'ClipGroup1': '3-4|9-9', 'ClipGroup2': '0', 'ClipGroup5': '5-6'
            """),
        ["tables/SDReelPath.txt"] = TestTables.Json("Skill: 'ReelPath': 'Skill.prefab'"),
        ["tables/SDReelTemplate.txt"] = TestTables.Json("""
            1: 'ReelTemplateID': 'Melee', 'ActorName': 'self', 'ActorGroupSetting': 1, 'TrackName': 'Turn', 'TrackOperation': 0
            2: 'ReelTemplateID': 'Other', 'ActorName': 'self', 'ActorGroupSetting': 0
            3: 'ReelTemplateID': 'Melee', 'ActorName': 'target', 'ActorGroupSetting': 0,
              'TrackName': 'PlayAnimation,PlayEffect_1,PlayEffect_2', 'TrackOperation': 1
            4: 'ReelTemplateID': 'Melee', 'ActorName': 'DirectorCamera', 'ActorGroupSetting': 0
            """),
        ["tables/SDReelClip.txt"] = TestTables.Json("""
            3: 'ReelClipID': '3', 'ActorName': 'self', 'TrackName': 'Move', 'ClipInOut': '15,30', 'Reset': 'Lunge'
            4: 'ReelClipID': '4', 'ActorName': 'DirectorCamera', 'TrackName': 'Blur', 'ClipInOut': '6-9', 'Reset': 'Lunge'
            5: 'ReelClipID': '5', 'ActorName': 'self', 'TrackName': 'Move', 'ClipInOut': '0,1'
            6: 'ReelClipID': '6', 'ActorName': 'self', 'TrackName': 'PlayEffect_2', 'Reset': 'Slash'
            9: 'ReelClipID': '9', 'ActorName': 'self', 'TrackName': 'PlayEffect_1', 'ClipInOut': '0', 'Reset': 'Slash'
            """),
        ["tables/SDReelClipConfig.txt"] = TestTables.Json("""
            Lunge: 'EventConfigID': 'Lunge', 'Type': 'MoveOffset', 'Initialize': '1,0,0', 'Curve': 'Curves/Smooth.prefab',
              'SecondEvent': '0,1', 'SecondInitialize': '0,1,0', 'SecondCurve': 'Curves/Hop.prefab'
            Slash: 'EventConfigID': 'Slash', 'Type': 'DataPrefab', 'Initialize': 'Slash'
            """),
        ["tables/SDAudioConfig.txt"] = TestTables.Json("""
            Swing: 'AudioName': 'Play_Swing'
            Hit: 'AudioName': 'Play_Hit', 'AutoExit': 1, 'Volume': 0.5
            """),
        ["tables/SDAttachDataPrefab.txt"] = TestTables.Json("""
            Slash: 'Path': 'Fx_Slash.prefab', 'IsBind': 1, 'BindNodeName': 'chest',
              'PositionOffset': '0,0,-1', 'RotationOffset': '0,0,0', 'ScaleOffset': '1,1,1'
            """),
    };

    /// <summary>
    /// Field initializers run before the constructor's body, so the content already holds its full
    /// set of entries when Pack is called. An entry added after that call would come too late for
    /// this packing.
    /// </summary>
    public ReelPackage()
    {
        // The prefabs name component types such as KZAnimCurveComponent merely as text, with no
        // reference that the C# compiler could check. The assembly that holds KZReelBuilder is
        // therefore registered with the engine before the content is packed, and this order should
        // be kept.
        Engine.Modules.Add(typeof(KZReelBuilder).Assembly);
        _content.Pack();
    }

    /// <summary>
    /// The path is read from the temporary content at each call, and the constructor has packed
    /// that content before a caller can ask for it. Use it only while this object has not been
    /// disposed.
    /// </summary>
    public string File => _content.Package;

    /// <summary>
    /// This object alone holds the temporary content, so its end is tied to this call. A test class
    /// that shares the package should dispose it after its last test.
    /// </summary>
    public void Dispose() => _content.Dispose();
}
