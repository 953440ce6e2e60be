namespace Nimbo;

/// <summary>At which step a file failed. One that can't be unpacked counts as a failed download: fetching it again is the cure.</summary>
public enum NimboErrorType { _DOWNLOAD_ERROR, _VERIFY_ERROR, _UNZIP_ERROR }
