using System.Xml;

namespace QizoUtilities;

/// <summary>Reads untrusted XML: ignores entity declarations and loads nothing from outside the text.</summary>
static class SafeXml
{
    public static XmlReader Read(TextReader text) =>
        XmlReader.Create(text, new() { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null });

    public static XmlDocument Load(TextReader text, bool preserveWhitespace = false)
    {
        var document = new XmlDocument { XmlResolver = null, PreserveWhitespace = preserveWhitespace };
        using (text)
        using (var reader = Read(text)) document.Load(reader);
        return document;
    }
}
