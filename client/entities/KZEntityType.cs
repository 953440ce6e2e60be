namespace KZ;

/// <summary>The kind that a character reports. Every hero is a <see cref="MainHero"/>, and bosses are monsters.</summary>
public enum KZEntityType { None, MainHero, Monster, Npc, Element, Boss }
