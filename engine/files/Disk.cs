using System.IO;

namespace Engine;

/// <summary>
/// Everything that changes files or folders goes through here, so that a test can stop it halfway.
/// Reading needs no such layer.
/// </summary>
public class Disk
{
    public static Disk Current { get; set; } = new();

    public virtual FileStream Open(string path, FileMode mode, FileAccess access = FileAccess.Write) =>
        new(path, mode, access, FileShare.Read);

    /// <summary>Renames a file, overwriting the target if it exists.</summary>
    public virtual void Move(string from, string to) => File.Move(from, to, overwrite: true);

    public virtual void Delete(string path) => File.Delete(path);

    public virtual void CreateFolder(string path) => Directory.CreateDirectory(path);

    /// <summary>Renames a folder; the new name must be free.</summary>
    public virtual void MoveFolder(string from, string to) => Directory.Move(from, to);

    /// <summary>Deletes a folder with all that it holds.</summary>
    public virtual void DeleteFolder(string path) => Directory.Delete(path, recursive: true);
}
