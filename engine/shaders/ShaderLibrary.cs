using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;

namespace Engine;

/// <summary>
/// Finds shaders by name: among the loaded assets, then among the files that each module embeds from its folder "shaders".
/// </summary>
static class ShaderLibrary
{
    public const string Folder = "shaders/";

    public const string ErrorName = "Engine/Error";
    const string Ending = ".shader";

    static readonly List<Shader> s_assets = [];
    static readonly Dictionary<string, Shader> s_embedded = [];
    static Dictionary<string, (string File, string Text)>? s_files;
    static int s_modules;

    static ShaderLibrary() => Game.Ended += static () => s_assets.Clear();

    /// <summary>The magenta error shader. Content can't replace it, since the content may be what is broken.</summary>
    public static Shader Error => FindEmbedded(ErrorName)!;

    /// <summary>The names of the embedded shaders.</summary>
    public static IEnumerable<string> Names => Files().Keys;

    public static void Add(Shader asset) => s_assets.Add(asset);

    public static Shader? Find(string name)
    {
        for (var i = s_assets.Count - 1; i >= 0; i--)
        {
            if (!s_assets[i]) s_assets.RemoveAt(i);
            else if (s_assets[i].KnownName == name) return s_assets[i];
        }
        return FindEmbedded(name);
    }

    static Shader? FindEmbedded(string name)
    {
        if (s_embedded.TryGetValue(name, out var known) && known) return known;
        if (!Files().TryGetValue(name, out var file)) return null;
        var shader = new Shader();
        s_embedded[name] = shader;
        shader.Read(file.File, file.Text);
        return shader;
    }

    /// <summary>The embedded files by shader name. Cached until a module is added.</summary>
    static Dictionary<string, (string File, string Text)> Files()
    {
        if (s_files is not null && s_modules == Modules.All.Length) return s_files;
        s_modules = Modules.All.Length;
        var files =
            from module in Modules.All
            from file in module.GetManifestResourceNames()
            where file.StartsWith(Folder) && file.EndsWith(Ending)
            select (file, Read(module, file));
        s_files = [];
        foreach (var (file, text) in files) s_files.TryAdd(ShaderSource.NameIn(text), (file, text));
        return s_files;
    }

    /// <summary>The text of an embedded file.</summary>
    public static string Read(Assembly module, string file)
    {
        using var reader = new StreamReader(module.GetManifestResourceStream(file)!);
        return reader.ReadToEnd();
    }
}
