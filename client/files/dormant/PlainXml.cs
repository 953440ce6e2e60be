using System.IO;
using System.Xml;
using System.Xml.Linq;

namespace Veltra.Framework;

static class PlainXml
{
    // Downloaded files are read too: a DTD could expand to any size or name files of this machine.
    static readonly XmlReaderSettings s_settings = new()
    {
        DtdProcessing = DtdProcessing.Prohibit,
        XmlResolver = null,
        IgnoreWhitespace = true,
    };

    /// <summary>Reads a document and returns its outermost element. Throws when it isn't well-formed or has a DTD.</summary>
    public static XElement Read(Stream stream)
    {
        using var reader = XmlReader.Create(stream, s_settings);
        return XDocument.Load(reader).Root!;
    }
}
