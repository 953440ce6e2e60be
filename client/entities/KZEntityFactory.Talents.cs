using System.Linq;
using System.Text.RegularExpressions;

namespace KZ;

public sealed partial class KZEntityFactory
{
    /// <summary>
    /// Lets the character's talents edit the trigger lists of its skill copies, lowest floor first. The talent list is left in that order,
    /// without the ids that have no row.
    /// </summary>
    /// <param name="containsSelfTrigger">Also runs the triggers that the talents have for the character itself.</param>
    public static void ExecuteTalentTrigger(KZCharacterBase character, bool containsSelfTrigger)
    {
        var runData = character.runData;
        // OrderBy is stable: talents of one floor keep their order.
        var talents = runData.TalentList
            .Select(id => (Id: id, Row: SDCharacterTalent.GetElement(id).OrLog(id)))
            .Where(talent => talent.Row is not null)
            .OrderBy(talent => talent.Row!.FloorNumber)
            .ToList();
        runData.TalentList.Clear();
        runData.TalentList.AddRange(talents.Select(talent => talent.Id));

        foreach (var (_, row) in talents)
        {
            if (containsSelfTrigger)
            {
                foreach (string trigger in RowLookup.Ids(row!.CharacterTrigger))
                    KZBattleTrigger.ProcessTrigger(trigger, character, character, new() { contextType = BattleContextType._TALENT_CTX }, multiplier: 1);
            }
            foreach (var skill in runData.skillDataList) _ExecuteTalentSkillTrigger(row!, skill);
        }
    }

    /// <summary>The talent's two columns for AfterSkillTriggerID aren't applied.</summary>
    static void _ExecuteTalentSkillTrigger(SDCharacterTalent talent, SDBattleSkill skill)
    {
        if (skill.SkillNumber != talent.SkillNumber) return;
        skill.SelfTriggerID = Edit(skill.SelfTriggerID, talent.AddSkillSelfTriggerID, talent.DelSkillSelfTriggerID);
        skill.PreTriggerID = Edit(skill.PreTriggerID, talent.AddSkillPreTriggerID, talent.DelSkillPreTriggerID);
        skill.TriggerID = Edit(skill.TriggerID, talent.AddSkillTriggerID, talent.DelSkillTriggerID);
        skill.AfterDamageTriggerID =
            Edit(skill.AfterDamageTriggerID, talent.AddSkillAfterDamageTriggerID, talent.DelSkillAfterDamageTriggerID);
    }

    /// <summary>Appends to a list cell, then cuts out the deleted ids as whole entries. The separators stay.</summary>
    static string Edit(string list, string added, string deleted)
    {
        var deletedIds = RowLookup.Ids(deleted).ToHashSet();
        return ListEntry().Replace($"{list}|{added}", entry => deletedIds.Contains(entry.Value) ? "" : entry.Value);
    }

    [GeneratedRegex("[^,|]+")]
    private static partial Regex ListEntry();
}
