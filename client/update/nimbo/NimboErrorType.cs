namespace Nimbo;

/// <summary>
/// The step at which a file failed. A failure to unpack is treated as a download error, because the remedy is to download again.
/// </summary>
public enum NimboErrorType { _DOWNLOAD_ERROR, _VERIFY_ERROR, _UNZIP_ERROR }
