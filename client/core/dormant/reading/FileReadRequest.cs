namespace Veltra.Framework;

/// <summary>A file to be read.</summary>
public sealed class FileReadRequest
{
    public enum FileType { String, Byte }

    public string m_strPath = "";
    public FileType m_ReadType;

    /// <summary>Whatever the caller wants to find in the result.</summary>
    public object? m_Param;

    public FileReadRequest() { }

    public FileReadRequest(string path, FileType type, object? param)
    {
        m_strPath = path;
        m_ReadType = type;
        m_Param = param;
    }
}
