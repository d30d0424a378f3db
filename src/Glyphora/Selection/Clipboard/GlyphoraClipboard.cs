using System.Diagnostics.CodeAnalysis;

namespace Halvane;

/// <summary>The one way from texts to the clipboard.</summary>
public static class GlyphoraClipboard
{
    static readonly IClipboardProvider DefaultProvider = new PlatformClipboardProvider();

    /// <summary>Raised after each write, whether or not the platform took it.</summary>
    public static event Action? Written;

    /// <summary>Null puts the machine's clipboard back.</summary>
    [AllowNull]
    public static IClipboardProvider Provider { get => field ?? DefaultProvider; set; }

    public static bool HasContent() => Provider.HasContent();
    public static bool HasText() => Provider.HasFormat(ClipboardFormat.PlainText);
    public static string? GetText() => Provider.GetText(ClipboardFormat.PlainText);

    public static Task<string?> GetTextAsync() => GetTextAsync(ClipboardFormat.PlainText);

    public static Task<string?> GetTextAsync(ClipboardFormat format) =>
        Provider is IAsyncClipboardProvider slow ? slow.GetTextAsync(format) : Task.FromResult(Provider.GetText(format));

    public static void SetText(string? text) => Write([new(ClipboardFormat.PlainText, WithLineFeeds(text))]);

    /// <summary>The ends of lines and paragraphs, as tables and formulas have them, are none to other programs.</summary>
    internal static string? WithLineFeeds(string? text) => text?.Replace('\u2028', '\n').Replace('\u2029', '\n');

    public static void Write(IReadOnlyList<ClipboardItem> items)
    {
        Provider.SetItems(items);
        Written?.Invoke();
    }
}
