/*
 * Reads an XML document through one cursor, current_, which the walking methods move and the
 * reading methods read from. Loading a document normally puts the cursor on the root element; a
 * caller then alternates moves and reads, and a failed move leaves the cursor where it was. Most
 * typed reads go through the generic Read, which takes an attribute or the element's text, parses
 * it and falls back to the type's default value. The public Read overloads for int, float and bool
 * go through ReadOrThrow instead.
 */
using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.XPath;
using Engine;

namespace QizoUtilities.Muvrel_Xml;

/// <summary>Walks through an XML document. On most errors, a method logs a message and returns false.</summary>
public sealed class QzXmlReader
{
    const string Attribute = "XmlReader::ReadAttribute()";

    XmlDocument doc_ = new();
    /// <summary>
    /// Stays null if loading fails or if a file's encoding check fails; in the second case a Goto
    /// from the top can still set it.
    /// </summary>
    XmlElement? current_;

    public QzXmlReader() { }

    public QzXmlReader(string file)
    {
        // A failed load leaves the empty initial document in place, so the encoding check fails
        // too and both messages are written.
        if (!Load(() => File.OpenText(file))) WriteError("XmlReader's constructor : Failed to parse xml");
        if (!CheckEncoding("UTF-8")) WriteError("XmlReader's constructor : xml encoding is not UTF-8");
    }

    public static QzXmlReader FromString(string str)
    {
        var reader = new QzXmlReader();
        if (!reader.Load(() => new StringReader(str)) || !reader.CheckEncoding("UTF-8"))
            WriteError("XmlReader::FromString() : Failed to parse xml");
        // Unlike in the file constructor, a text that parses but fails the encoding check can
        // still be read from its root. The root is null only if parsing failed.
        reader.current_ = reader.doc_.DocumentElement;
        return reader;
    }

    /// <summary>
    /// Takes a function, not an open reader, so that errors from opening the file are caught here
    /// too. Other exceptions, such as an ArgumentException for an empty path, reach the caller.
    /// </summary>
    bool Load(Func<TextReader> open)
    {
        try { doc_ = SafeXml.Load(open()); return true; }
        catch (Exception error) when (error is XmlException or IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Moves to the root element if the XML declaration names this encoding; false otherwise.</summary>
    public bool CheckEncoding(string encoding)
    {
        // An empty document has no first child; the comparison is then null != true, which also
        // returns false.
        if (doc_.FirstChild?.InnerText.Contains(encoding, StringComparison.OrdinalIgnoreCase) != true) return false;
        current_ = doc_.DocumentElement;
        return true;
    }

    // ---- walking

    public string GetCurrentNodeName() => HasNoCurrent("XmlReader::GetCurrentNodeName()") ? "" : current_!.Name;

    /// <summary>
    /// Follows a path such as "child/../sibling" from the current element, or "/document/child" from the top. A path
    /// cannot return to the root element with "..".
    /// </summary>
    public bool Goto(string? path)
    {
        const string method = "XmlReader::Goto(string path)";
        if (string.IsNullOrEmpty(path)) return false;
        bool fromTop = path[0] == '/';
        if (!fromTop && HasNoCurrent(method)) return false;
        XmlNode? node = fromTop ? doc_.DocumentElement : current_;
        try
        {
            // Splitting "/document/child" gives "", "document" and "child". Skipping two leaves
            // "child", searched from the root, so the root's own name is not compared, and "/"
            // alone leads to the root. A named step is an XPath expression whose first match
            // counts; once a step finds nothing, node stays null.
            foreach (var step in path.Split('/').Skip(fromTop ? 2 : 0))
                if (step == "..") node = node?.ParentNode == doc_.DocumentElement ? null : node?.ParentNode;
                else if (step is not ("" or ".")) node = node?.SelectSingleNode(step);
        }
        catch (XPathException) { node = null; }
        if (node is not XmlElement reached) { WriteError(method + " : invalid path"); return false; }
        current_ = reached;
        return true;
    }

    /// <summary>
    /// A missing child returns false without a message, unlike an invalid path in Goto.
    /// </summary>
    public bool FirstChild(string name) => !HasNoCurrent("XmlReader::FirstChild()") && MoveTo(current_![name]);

    /// <summary>Moves to the next node if it is an element with the same name.</summary>
    public bool NextSibling() => !HasNoCurrent("XmlReader::NextSibling()", Logger.Warning)
        && MoveTo(current_!.NextSibling is XmlElement next && next.Name == current_.Name ? next : null);

    /// <summary>
    /// Does not climb to the root: from the root or one of its children it warns, returns false and
    /// stays. Goto("/") leads there.
    /// </summary>
    public bool Parent()
    {
        const string method = "XmlReader::Parent()";
        if (HasNoCurrent(method, Logger.Warning)) return false;
        if (current_!.ParentNode is XmlElement parent && parent != doc_.DocumentElement) return MoveTo(parent);
        Logger.Warning(method + " : current_'s parent node is null");
        return false;
    }

    bool MoveTo(XmlElement? to)
    {
        current_ = to ?? current_;
        return to is not null;
    }

    // ---- attributes: a missing one is an empty text

    public bool ReadAttribute(string name, out string value)
    {
        bool hasCurrent = !HasNoCurrent(Attribute);
        // GetAttribute returns "" for a missing attribute, so true only means that there was an
        // element to ask.
        value = hasCurrent ? current_!.GetAttribute(name) : "";
        return hasCurrent;
    }

    /// <summary>
    /// The type of value selects the parser. A missing attribute is parsed as "", which fails, so
    /// it is reported like a malformed one.
    /// </summary>
    public bool ReadAttribute(string name, out int value) => Read(Attribute, name, "int", Parse, out value);
    public bool ReadAttribute(string name, out float value) => Read(Attribute, name, "float", Parse, out value);
    public bool ReadAttribute(string name, out bool value) => Read(Attribute, name, "bool", Parse, out value);
    public bool ReadAttribute(string name, out Vector3 value) => Read(Attribute, name, "Vector3", Parse, out value);

    public string ReadAttrAsString(string name) { ReadAttribute(name, out string value); return value; }
    /// <summary>
    /// Drops the success flag: 0 can be a real 0, a missing attribute or invalid text.
    /// </summary>
    public int ReadAttrAsInt(string name) { Read("XmlReader::ReadAttrAsInt()", name, "int", Parse, out int value); return value; }
    public float ReadAttrAsFloat(string name) { Read("XmlReader::ReadAttrAsFloat()", name, "float", Parse, out float value); return value; }
    public bool ReadAttrAsBool(string name) { Read("XmlReader::ReadAttrAsBool()", name, "bool", Parse, out bool value); return value; }
    public Vector3 ReadAttrAsVector3(string name) { ReadAttribute(name, out Vector3 value); return value; }

    // ---- the element's own text

    public bool Read(out string value)
    {
        bool hasCurrent = !HasNoCurrent("XmlReader::Read(string value)");
        // InnerText joins the text of all nested elements, not just the element's direct text.
        value = hasCurrent ? current_!.InnerText : "";
        return hasCurrent;
    }

    /// <exception cref="FormatException">
    /// The text is not an integer. The overloads for float and bool throw as well.
    /// </exception>
    public bool Read(out int value) => ReadOrThrow("XmlReader::Read(out int value)", out value);
    public bool Read(out float value) => ReadOrThrow("XmlReader::Read(float value)", out value);
    public bool Read(out bool value) => ReadOrThrow("XmlReader::Read(bool value)", out value);
    public bool Read(out Vector3 value) =>
        Read("XmlReader::Read(out Vector3 value)", null, "Vector3", Parse, out value);

    public string ReadAsString() => HasNoCurrent("XmlReader::ReadAsString()") ? "" : current_!.InnerText;
    /// <summary>
    /// Unlike Read(out int), it does not throw on invalid text but writes a message and returns 0.
    /// </summary>
    public int ReadAsInt() { Read("XmlReader::ReadAsInt()", null, "int", Parse, out int value); return value; }
    public float ReadAsFloat() { Read("XmlReader::ReadAsFloat()", null, "int", Parse, out float value); return value; }
    public bool ReadAsBool() { Read("XmlReader::ReadAsBool()", null, "int", Parse, out bool value); return value; }
    public Vector3 ReadAsVector3() { Read("XmlReader::ReadAsVector3()", null, "Vector3", Parse, out Vector3 value); return value; }

    // ---- shared by all of them

    delegate bool Parser<T>(string text, out T value);

    bool Read<T>(string method, string? attribute, string typeName, Parser<T> parse, out T value) where T : struct
    {
        value = default;
        if (HasNoCurrent(method)) return false;
        // Without an attribute name, the element's text is parsed. The parsers reset value to its
        // default when they fail.
        if (parse(attribute is null ? current_!.InnerText : current_!.GetAttribute(attribute), out value)) return true;
        WriteError($"{method} : invalid value(value is not {typeName})");
        return false;
    }

    bool ReadOrThrow<T>(string method, out T value) where T : struct, IParsable<T>
    {
        value = default;
        if (HasNoCurrent(method)) return false;
        // An integer outside the range of int throws an OverflowException, not a FormatException.
        value = T.Parse(current_!.InnerText, CultureInfo.InvariantCulture);
        return true;
    }

    /// <summary>
    /// The invariant culture makes "1.5" mean the same under every system language. For bool,
    /// "True" and "false" are accepted, "1" is not.
    /// </summary>
    static bool Parse<T>(string text, out T value) where T : struct, IParsable<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out value);

    /// <summary>Parses "x,y,z".</summary>
    static bool Parse(string text, out Vector3 value)
    {
        value = default;
        // Parts after the third are ignored: "1,2,3,4" gives (1, 2, 3), while "1,2" fails.
        if (text.Split(',') is not [var first, var second, var third, ..]
            || !Parse(first, out float x) || !Parse(second, out float y) || !Parse(third, out float z)) return false;
        value = new(x, y, z);
        return true;
    }

    /// <summary>
    /// True tells the caller to stop; the message has then already been logged.
    /// </summary>
    bool HasNoCurrent(string method, Action<string>? log = null)
    {
        if (current_ is null) (log ?? WriteError)(method + " : current_ is null");
        return current_ is null;
    }

    static void WriteError(string text) => Console.WriteLine(text);
}
