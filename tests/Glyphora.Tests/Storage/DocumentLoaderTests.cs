/*
 * Runs a GlyphoraDocumentLoader in a scene to check when it loads, how a pending load is cancelled
 * and where its errors go. The constructor records loaded documents and log entries in two lists,
 * which the tests compare after changing the file, source or loader. A load starts once the
 * loader's node joins the scene, so the source is set before that.
 */
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Storage;

public sealed class DocumentLoaderTests : IDisposable
{
    readonly GameHost host = new();
    readonly Scene scene = new("Test");
    readonly string path = Path.GetTempFileName();
    readonly GlyphoraDocumentLoader loader = new();
    readonly List<string> loaded = [];
    readonly List<LogEntry> log = [];

    public DocumentLoaderTests()
    {
        loader.Loaded += document => loaded.Add(document.ToString());
        Log.Written += log.Add;
    }

    public void Dispose()
    {
        // Log.Written is static, so a handler left attached would keep collecting entries from
        // later tests.
        Log.Written -= log.Add;
        host.Dispose();
        File.Delete(path);
    }

    [Fact]
    public void The_text_below_gets_the_document_again_with_each_change_of_the_source_while_the_loader_is_on()
    {
        File.WriteAllText(path, "one");
        var source = new FileDocumentSource { Root = DocumentPathRoot.Absolute, Path = path };
        var text = new Glyphora();
        loader.Source = source;
        scene.Add(new Node { loader, new Node(active: false) { text } });
        Assert.Equal((text, "one", false), (loader.Text, text.Document?.ToString(), loader.IsLoading));

        File.WriteAllText(path, "two");
        // Only this change loads "two": setting the text already in use loads nothing, and a
        // disabled loader ignores its source.
        source.Encoding = TextFileEncoding.Utf8;
        loader.Text = text;
        loader.Enabled = false;
        source.Encoding = TextFileEncoding.Auto;
        Assert.Equal(["one", "two"], loaded);

        loader.Enabled = true;
        // Enabling has just loaded "two" again; an empty path loads nothing, keeps the old
        // document and logs no error.
        source.Path = "";
        Assert.Equal(["one", "two", "two"], loaded);
        Assert.Equal("two", text.Document?.ToString());
        Assert.Empty(log);
    }

    [Fact]
    public void A_download_that_the_last_document_led_to_can_be_given_up()
    {
        var source = new FileDocumentSource { Root = DocumentPathRoot.Absolute, Path = path };
        loader.Source = source;
        // The empty temporary file loads within Add, and this handler then starts a second load
        // that is still pending afterwards.
        loader.Loaded += _ => source.Path = "nowhere://next";
        scene.Add(new Node { loader, new Glyphora() });
        Assert.True(loader.IsLoading);
        loader.Cancel();
        Assert.False(loader.IsLoading);
    }

    [Fact]
    public void What_went_wrong_is_logged_and_thrown_only_to_who_asked_for_the_document()
    {
        loader.Source = new FileDocumentSource { Root = DocumentPathRoot.Absolute, Path = path };
        scene.Add(new Node("Page") { loader });
        const string expected = "GlyphoraDocumentLoader on 'Page' has no text to load into.";
        Assert.Equal(expected, Assert.Single(log).Exception?.Message);
        Assert.Equal(expected, Assert.Throws<InvalidOperationException>(loader.Reload).Message);
    }
}
