namespace Engine;

/// <summary>How the device is connected. It doesn't tell whether any server answers.</summary>
public enum Reachability { None, Carrier, LocalNetwork }
