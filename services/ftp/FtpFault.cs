namespace Services;

/// <summary>What goes wrong when a file is fetched.</summary>
public enum FtpFault
{
    /// <summary>The server says that there is no such file.</summary>
    Refused,

    /// <summary>Half of the file is sent, then the data connection ends.</summary>
    Cut,

    /// <summary>Half of the file is sent, then nothing more.</summary>
    Silent,
}
