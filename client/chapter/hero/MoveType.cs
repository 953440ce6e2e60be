namespace KZ;

/// <summary>How the player may walk the hero of a level.</summary>
public enum MoveType { Free, OneWay, LimitDrag }
