namespace Nimbo;

/// <summary>How much of a file's name goes into its path on the device.</summary>
public enum NimboPathCombineType { _FILENAME_ONLY, _FILENAME_RECURSE }
