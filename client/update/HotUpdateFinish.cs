namespace KZ;

/// <summary>Called when all content is on the device.</summary>
public delegate void HotUpdateFinish();
