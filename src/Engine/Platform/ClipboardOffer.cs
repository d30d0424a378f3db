using System.Text;

namespace Zarnock.Engine.Platform;

/// <summary>One type in which something copied can be had.</summary>
public sealed record ClipboardOffer(string Type, Func<byte[]> Make)
{
    public const string PlainText = "text/plain";

    public static ClipboardOffer Plain(string text) => new(PlainText, () => Encoding.UTF8.GetBytes(text));
}
