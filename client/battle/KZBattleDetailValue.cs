namespace KZ;

/// <summary>One row of the battle's result screen.</summary>
public sealed class KZBattleDetailValue(
    KZBattleDetailValue.ValueType type, float value, float maxValue, string? name, int characterId, bool isTeammate)
{
    public enum ValueType { Damage, Receive, Heal, Count }

    public ValueType eType { get; set; } = type;
    public float fValue { get; set; } = value;

    /// <summary>The total over the character's side, so that the bar shows the character's share.</summary>
    public float fMaxValue { get; set; } = maxValue;

    public string? sName { get; set; } = name;
    public bool bTeammate { get; set; } = isTeammate;

    /// <summary>Null for an unknown character.</summary>
    public SDCharacterModel? charModel { get; set; } = KZCharacterHelper.GetCharacterModelByCID(characterId);

    /// <summary>True until the row's cell has animated its bar.</summary>
    public bool bTweenSlider { get; set; } = true;
}
