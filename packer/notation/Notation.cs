using Engine;

namespace Packer;

/// <summary>Turns the readable trees of templates, scenes and settings assets into typed drafts.</summary>
public static class Notation
{
    /// <summary>The draft of one source file, or null if any error in it was reported.</summary>
    public static DraftTree? Compile(string file, string text, NotationContext context)
    {
        var reader = new NotationReader(file, context);
        var tree = reader.ReadTree(text);
        return reader.Failed ? null : tree;
    }
}
