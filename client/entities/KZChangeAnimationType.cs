namespace KZ;

/// <summary>The animations of a character that a battle ability can replace.</summary>
public enum KZChangeAnimationType { None = -1, Idle, GetHit }
