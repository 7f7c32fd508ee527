using System.Text;
using System.Xml;
using System.Xml.Serialization;
using Engine;

namespace QizoUtilities;

/// <summary>Converts objects to and from XML texts, documents and files, without namespace declarations.</summary>
public sealed class TXmlSerializer<T> where T : class
{
    static readonly XmlSerializer s = new(typeof(T));
    static readonly XmlSerializerNamespaces ns = new([XmlQualifiedName.Empty]);

    /// <summary>Makes the XML declaration name UTF-8, in which files are written.</summary>
    sealed class Writer : StringWriter { public override Encoding Encoding => Encoding.UTF8; }

    public T? Deserialize(string xml) => Deserialize(new StringReader(xml));
    public T? Deserialize(XmlDocument doc) => Deserialize(doc.OuterXml);

    public T? Deserialize(TextReader reader)
    {
        using (reader)
        using (var xml = SafeXml.Read(reader)) return (T?)s.Deserialize(xml);
    }

    public TextWriter WriterSerialize(T rootclass)
    {
        var writer = new Writer();
        s.Serialize(writer, rootclass, ns);
        return writer;
    }

    public string StringSerialize(T rootclass) => WriterSerialize(rootclass).ToString()!.Trim();
    public XmlDocument Serialize(T rootclass) =>
        SafeXml.Load(new StringReader(StringSerialize(rootclass)), preserveWhitespace: true);

    /// <summary>Reads an object from a file. Returns null if the XML is malformed; other errors are thrown.</summary>
    public static T? ReadFile(string file)
    {
        try { return new TXmlSerializer<T>().Deserialize(File.ReadAllText(file)); }
        catch (InvalidOperationException error) when (error.InnerException is XmlException cause)
        {
            Logger.Error("XML Parse Error : " + cause.Message);
            return null;
        }
    }

    /// <summary>Writes an object to a file. If XML cannot express it, returns false and keeps the old file.</summary>
    public static bool WriteFile(string file, T config)
    {
        try
        {
            File.WriteAllText(file, new TXmlSerializer<T>().StringSerialize(config));
            return true;
        }
        catch (InvalidOperationException error) when (error.InnerException is ArgumentException cause)
        {
            Logger.Error("XML Parse Error : " + cause.Message);
            return false;
        }
    }
}
