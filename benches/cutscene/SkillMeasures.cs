/*
 * Times building a skill from its record up to the first sampled frame, against only copying its
 * template. The constructor loads the template once, so neither method pays for loading. Both
 * destroy their copy before they return, so copies don't pile up between runs.
 */
using Engine;
using KZ;
using Reel;

namespace Bench.cutscene;

/// <summary>What a fight does at the moment in which a skill begins, with the sample's heaviest blow.</summary>
public sealed class SkillMeasures : MeasuredClient
{
    readonly SceneObject _template, _hero = new("hero"), _target = new("target");

    public SkillMeasures() : base(_ => SampleFolder.Path, scene: "")
    {
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        _template = (SceneObject)ResourcesLoad.LoadObject(Record().reelPath)!;
    }

    [Measure("a skill from its table rows to its first frame, against copying the template", Peer = nameof(Copy), Target = 5)]
    public void Build()
    {
        // Made anew in each run, because reading the table rows is part of what is timed.
        var data = Record();
        var cutscene = SceneObject.Copy(_template).Get<Cutscene>()!;
        KZReelBuilder.BuildReel(cutscene, data);
        cutscene.SetGroupActorOfName("self", _hero);
        cutscene.SetGroupActorOfName("target", _target);
        cutscene.Sample(1 / 30f);
        SceneObject.DestroyNow(cutscene.Object);
    }

    public void Copy() => SceneObject.DestroyNow(SceneObject.Copy(_template));

    static KZSkillReelData Record() => KZReelBuilder.BuildCsharpSkillReelData("Bram_Blow")!;
}
