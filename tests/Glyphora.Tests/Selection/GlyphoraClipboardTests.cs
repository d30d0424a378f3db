/*
 * Checks how copied content is written, offered and read back, on the scripted clipboard that
 * Machine returns. Tests either write through GlyphoraClipboard and look at what can be read
 * afterwards, or call SetByOthers to offer raw bytes as another program would and read them
 * through the provider.
 */
using System.Text;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Testing;

namespace Halvane.Tests.Selection;

public sealed class GlyphoraClipboardTests : IDisposable
{
    readonly GameHost host = new();
    readonly PlatformClipboardProvider provider = new();

    public void Dispose() => host.Dispose();

    static ScriptedClipboard Machine => SelectionHost.Platform.Clipboard;

    [Fact]
    public void All_forms_of_a_copy_lie_side_by_side_with_one_picture_and_Markdown_stands_in_for_plain_text()
    {
        GlyphoraClipboard.Write(
        [
            new(ClipboardFormat.Png, Array.Empty<byte>()), new(ClipboardFormat.Markdown, "**Ebb**"), new(ClipboardFormat.Jpeg, [0xFF, 0xD8, 0xFF]),
            new(ClipboardFormat.Html, "<b>Ebb</b>"), new(ClipboardFormat.Gif, [1]),
        ]);

        // The empty PNG is passed over, so the JPEG is the first picture with data, and the GIF
        // after it is left out.
        Assert.Equal("text/plain text/html text/markdown image/jpeg", string.Join(' ', provider.GetAvailableFormats()));
        Assert.Equal("**Ebb**", GlyphoraClipboard.GetText());
        Assert.True(ClipboardFormat.TryDetectImage(provider.GetData(ClipboardFormat.Jpeg), out var format) && format == ClipboardFormat.Jpeg);
    }

    [Fact]
    public void An_empty_text_clears_the_clipboard_and_an_empty_list_doesnt()
    {
        // Ends in half a surrogate pair, which comes back as U+FFFD.
        GlyphoraClipboard.SetText("a\uD83C");
        GlyphoraClipboard.Write([]);
        Assert.Equal("a\uFFFD", GlyphoraClipboard.GetText());

        GlyphoraClipboard.SetText(null);
        Assert.False(GlyphoraClipboard.HasContent());
    }

    [Fact]
    public async Task What_other_programs_put_around_a_text_is_left_out()
    {
        // The HTML is UTF-16 with a byte order mark; the plain text has a mark in front and a null
        // character behind. Markdown isn't offered, so it yields no item.
        Machine.SetByOthers(new("text/html", () => [0xFF, 0xFE, .. Encoding.Unicode.GetBytes("<i>Tür</i>")]), ClipboardOffer.Plain("\uFEFFTür\0"));

        var items = await provider.GetItemsAsync([ClipboardFormat.Markdown, ClipboardFormat.Html, ClipboardFormat.PlainText]);

        Assert.Equal(["<i>Tür</i>", "Tür"], items.Select(item => item.Text));
    }

    [Fact]
    public void Of_a_list_of_addresses_only_files_of_this_machine_are_read()
    {
        using var folder = new TestFolder();
        var path = Path.Combine(folder.Path, "a note.txt");
        File.WriteAllBytes(path, [7]);
        // AbsoluteUri escapes the space in the name, so it must be unescaped on reading. The
        // comment, the file of another host and the web address are skipped.
        var list = $"# copied\r\n{new Uri(path).AbsoluteUri}\r\nfile://elsewhere/share/a.png\r\nhttps://words.test/a.png\r\n";
        Machine.SetByOthers(new ClipboardOffer("text/uri-list", () => Encoding.UTF8.GetBytes(list)));

        Assert.Equal([7], provider.ReadFile(Assert.Single(provider.GetFiles()!)));
        Assert.Null(provider.ReadFile(path + ".gone"));
    }
}
