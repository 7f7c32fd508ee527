using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.XPath;
using Engine;

namespace QizoUtilities.Muvrel_Xml;

/// <summary>Walks through an XML document element by element. What goes wrong is told on the console and answered with false.</summary>
public sealed class QzXmlReader
{
    const string Attribute = "XmlReader::ReadAttribute()";

    XmlDocument doc_ = new();
    XmlElement? current_;

    public QzXmlReader() { }

    public QzXmlReader(string file)
    {
        if (!Load(() => File.OpenText(file))) Tell("XmlReader's constructor : Failed to parse xml");
        if (!CheckEncoding("UTF-8")) Tell("XmlReader's constructor : xml encoding is not UTF-8");
    }

    public static QzXmlReader FromString(string str)
    {
        var reader = new QzXmlReader();
        if (!reader.Load(() => new StringReader(str)) || !reader.CheckEncoding("UTF-8"))
            Tell("XmlReader::FromString() : Failed to parse xml");
        reader.current_ = reader.doc_.DocumentElement;
        return reader;
    }

    bool Load(Func<TextReader> open)
    {
        try { doc_ = SafeXml.Load(open()); return true; }
        catch (Exception error) when (error is XmlException or IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Goes to the document's element when the declaration names that encoding.</summary>
    public bool CheckEncoding(string encoding)
    {
        if (doc_.FirstChild?.InnerText.Contains(encoding, StringComparison.OrdinalIgnoreCase) != true) return false;
        current_ = doc_.DocumentElement;
        return true;
    }

    // ---- walking

    public string GetCurrentNodeName() => IsNowhere("XmlReader::GetCurrentNodeName()") ? "" : current_!.Name;

    /// <summary>
    /// Follows "child/../sibling" from here, or "/document/child" from the top. Never ends at the document's element by
    /// "..".
    /// </summary>
    public bool Goto(string? path)
    {
        const string place = "XmlReader::Goto(string path)";
        if (string.IsNullOrEmpty(path)) return false;
        bool fromTop = path[0] == '/';
        if (!fromTop && IsNowhere(place)) return false;
        XmlNode? at = fromTop ? doc_.DocumentElement : current_;
        try
        {
            foreach (var step in path.Split('/').Skip(fromTop ? 2 : 0))
                if (step == "..") at = at?.ParentNode == doc_.DocumentElement ? null : at?.ParentNode;
                else if (step is not ("" or ".")) at = at?.SelectSingleNode(step);
        }
        catch (XPathException) { at = null; }
        if (at is not XmlElement reached) { Tell(place + " : invalid path"); return false; }
        current_ = reached;
        return true;
    }

    public bool FirstChild(string name) => !IsNowhere("XmlReader::FirstChild()") && Go(current_![name]);

    /// <summary>Only when the next node is an element of the same name.</summary>
    public bool NextSibling() => !IsNowhere("XmlReader::NextSibling()", Journal.Warning)
        && Go(current_!.NextSibling is XmlElement next && next.Name == current_.Name ? next : null);

    public bool Parent()
    {
        const string place = "XmlReader::Parent()";
        if (IsNowhere(place, Journal.Warning)) return false;
        if (current_!.ParentNode is XmlElement parent && parent != doc_.DocumentElement) return Go(parent);
        Journal.Warning(place + " : current_'s parent node is null");
        return false;
    }

    bool Go(XmlElement? to)
    {
        current_ = to ?? current_;
        return to is not null;
    }

    // ---- attributes: a missing one is an empty text

    public bool ReadAttribute(string name, out string value)
    {
        bool there = !IsNowhere(Attribute);
        value = there ? current_!.GetAttribute(name) : "";
        return there;
    }

    public bool ReadAttribute(string name, out int value) => Read(Attribute, name, "int", Parse, out value);
    public bool ReadAttribute(string name, out float value) => Read(Attribute, name, "float", Parse, out value);
    public bool ReadAttribute(string name, out bool value) => Read(Attribute, name, "bool", Parse, out value);
    public bool ReadAttribute(string name, out Vector3 value) => Read(Attribute, name, "Vector3", Parse, out value);

    public string ReadAttrAsString(string name) { ReadAttribute(name, out string value); return value; }
    public int ReadAttrAsInt(string name) { Read("XmlReader::ReadAttrAsInt()", name, "int", Parse, out int value); return value; }
    public float ReadAttrAsFloat(string name) { Read("XmlReader::ReadAttrAsFloat()", name, "float", Parse, out float value); return value; }
    public bool ReadAttrAsBool(string name) { Read("XmlReader::ReadAttrAsBool()", name, "bool", Parse, out bool value); return value; }
    public Vector3 ReadAttrAsVector3(string name) { ReadAttribute(name, out Vector3 value); return value; }

    // ---- the element's own text

    public bool Read(out string value)
    {
        bool there = !IsNowhere("XmlReader::Read(string value)");
        value = there ? current_!.InnerText : "";
        return there;
    }

    /// <exception cref="FormatException">The text is no such value. So with float and bool.</exception>
    public bool Read(out int value) => ReadOrThrow("XmlReader::Read(out int value)", out value);
    public bool Read(out float value) => ReadOrThrow("XmlReader::Read(float value)", out value);
    public bool Read(out bool value) => ReadOrThrow("XmlReader::Read(bool value)", out value);
    public bool Read(out Vector3 value) => Read("XmlReader::Read(out Vector3 value)", null, "Vector3", Parse, out value);

    public string ReadAsString() => IsNowhere("XmlReader::ReadAsString()") ? "" : current_!.InnerText;
    public int ReadAsInt() { Read("XmlReader::ReadAsInt()", null, "int", Parse, out int value); return value; }
    public float ReadAsFloat() { Read("XmlReader::ReadAsFloat()", null, "int", Parse, out float value); return value; }
    public bool ReadAsBool() { Read("XmlReader::ReadAsBool()", null, "int", Parse, out bool value); return value; }
    public Vector3 ReadAsVector3() { Read("XmlReader::ReadAsVector3()", null, "Vector3", Parse, out Vector3 value); return value; }

    // ---- how all of them read

    delegate bool Parser<T>(string text, out T value);

    bool Read<T>(string place, string? attribute, string kind, Parser<T> parse, out T value) where T : struct
    {
        value = default;
        if (IsNowhere(place)) return false;
        if (parse(attribute is null ? current_!.InnerText : current_!.GetAttribute(attribute), out value)) return true;
        Tell($"{place} : invalid value(value is not {kind})");
        return false;
    }

    bool ReadOrThrow<T>(string place, out T value) where T : struct, IParsable<T>
    {
        value = default;
        if (IsNowhere(place)) return false;
        value = T.Parse(current_!.InnerText, CultureInfo.InvariantCulture);
        return true;
    }

    static bool Parse<T>(string text, out T value) where T : struct, IParsable<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out value);

    /// <summary>"x,y,z"</summary>
    static bool Parse(string text, out Vector3 value)
    {
        value = default;
        if (text.Split(',') is not [var first, var second, var third, ..]
            || !Parse(first, out float x) || !Parse(second, out float y) || !Parse(third, out float z)) return false;
        value = new(x, y, z);
        return true;
    }

    bool IsNowhere(string place, Action<string>? tell = null)
    {
        if (current_ is null) (tell ?? Tell)(place + " : current_ is null");
        return current_ is null;
    }

    static void Tell(string text) => Console.WriteLine(text);
}
