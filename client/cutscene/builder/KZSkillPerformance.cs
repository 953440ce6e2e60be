namespace KZ;

/// <summary>What a skill adds to the recipe of its cutscene. All but the ids are lists such as "self,Attack|target,Dodge".</summary>
public sealed class KZSkillPerformance
{
    public string? ID { get; set; }

    /// <summary>The recipe.</summary>
    public string? ReelID { get; set; }

    /// <summary>The animation of each actor group, and the one after it.</summary>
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
