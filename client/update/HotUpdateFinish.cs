namespace KZ;

/// <summary>Tells that the device has all of the content.</summary>
public delegate void HotUpdateFinish();
