using KZ;

namespace Player;

/// <summary>What a hero does in its turn. Items come before the turn's action and don't end it.</summary>
/// <param name="Id">Of the skill or the item.</param>
/// <param name="Target">
/// The character that the skill or item is for, or whose place is taken. An item without a target is thrown into the air.
/// </param>
public readonly record struct BattleChoice(BattleAction Action, string Id = "", KZCharacterBase? Target = null);

public enum BattleAction { Pass, Switch, Skill, Item }
