using System.Text;

namespace Halvane;

/// <summary>One form of what is copied. It can be read as a text or as bytes, from any thread; the bytes of a text are UTF-8.</summary>
public readonly record struct ClipboardItem
{
    readonly Payload? payload;

    public ClipboardItem(ClipboardFormat format, byte[]? data) => (Format, payload) = (format, data is null ? null : new(null, data, null));

    /// <summary>For bytes that aren't UTF-8. They are decoded when they are first asked for.</summary>
    public ClipboardItem(ClipboardFormat format, byte[] data, Func<byte[], string?> decoder) => (Format, payload) = (format, new(null, data, decoder));

    /// <summary>Half a surrogate pair becomes U+FFFD, as it would on its way through the bytes.</summary>
    public ClipboardItem(ClipboardFormat format, string? text) =>
        (Format, payload) = (format, string.IsNullOrEmpty(text) ? null : new(Normalize(text), null, null));

    public ClipboardFormat Format { get; }
    public string Text => payload?.Text ?? "";
    public byte[] Data => payload?.Data ?? [];

    public bool Equals(ClipboardItem other) => Format == other.Format && Data == other.Data;

    public override int GetHashCode() => HashCode.Combine(Format, Data);

    static string Normalize(string text)
    {
        var rest = text.AsSpan();
        while (rest.IndexOfAnyInRange('\uD800', '\uDFFF') is >= 0 and var at)
        {
            if (at + 1 == rest.Length || !char.IsSurrogatePair(rest[at], rest[at + 1])) return Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(text));
            rest = rest[(at + 2)..];
        }
        return text;
    }

    /// <summary>Holds one form at a time: what is copied may be large.</summary>
    sealed class Payload(string? text, byte[]? data, Func<byte[], string?>? decoder)
    {
        readonly Lock gate = new();

        public string Text
        {
            get
            {
                lock (gate)
                {
                    Decode();
                    return text ?? Encoding.UTF8.GetString(data!);
                }
            }
        }

        public byte[] Data
        {
            get
            {
                lock (gate)
                {
                    Decode();
                    if (data is null) (data, text) = (Encoding.UTF8.GetBytes(text!), null);
                    return data;
                }
            }
        }

        void Decode()
        {
            if (decoder is not null) (text, data, decoder) = (decoder(data!) ?? "", null, null);
        }
    }
}
