using System.Text;

namespace Zarnock.Engine.Platform;

/// <summary>What was copied, here or in another program, in one or more MIME types at once.</summary>
public interface IClipboard
{
    /// <summary>True while nobody has copied anything since <see cref="Set"/>.</summary>
    bool IsOurs { get; }

    IReadOnlyList<string> Types { get; }

    bool Has(string type);

    /// <summary>The data of a type, or null.</summary>
    byte[]? Get(string type);

    /// <summary>Offers the same thing in several types, the best first. Each is made when somebody asks for it. False when the system refuses.</summary>
    bool Set(params IReadOnlyList<ClipboardOffer> offers);

    void Clear();

    /// <summary>On Linux, what is marked in this or another program: the middle button pastes it. Elsewhere empty.</summary>
    string MarkedText => "";

    /// <summary>The copied text, or empty.</summary>
    string Text
    {
        get => Get(ClipboardOffer.PlainText) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";
        set => Set(ClipboardOffer.Plain(value));
    }
}
