namespace KZ;

/// <summary>What a skill adds to a shared cutscene. All but the ids are lists such as "self,Attack|target,Dodge".</summary>
public sealed class KZSkillPerformance
{
    public string? ID { get; set; }

    /// <summary>The key of the cutscene's <see cref="SDReelBuild"/> row.</summary>
    public string? ReelID { get; set; }

    /// <summary>The animation that each actor group plays, and the one that follows it.</summary>
    public string? ANMEnter { get; set; }

    public string? ANMExit { get; set; }
    public string? EffectID { get; set; }
    public string? AudioID { get; set; }

    public void SetData(SDSkillPerformance row)
    {
        ID = row.ID;
        ReelID = row.ReelID;
        ANMEnter = row.ANMEnter;
        ANMExit = row.ANMExit;
        EffectID = row.EffectID;
        AudioID = row.AudioID;
    }
}
