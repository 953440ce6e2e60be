namespace KZ;

/// <summary>Drives a battle that the scripts started, and dies with its root.</summary>
public sealed class KZGameBattleTiker : SingletonMono<KZGameBattleTiker>;
