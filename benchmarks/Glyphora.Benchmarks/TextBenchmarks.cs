/*
 * Times the layout of random quotes and pages by TextProcessor, and by RichTextKit for comparison.
 * Start writes the texts from a fixed seed, so each run lays out the same ones. The benchmarks of
 * new and of known words both go through LayAnew, which drops the cached paragraphs; they differ
 * in whether the words were met shortly before. PageWithOneWordChanged calls Lay directly and so
 * keeps the paragraphs. m_pass picks the next text in turn.
 */
using Peer = Topten.RichTextKit;
using SkiaSharp;

namespace Halvane.Benchmarks;

/// <summary>Laying out texts in Open Sans at 36, 900 wide, against a library for rich text.</summary>
public class TextBenchmarks
{
    const int QuoteCount = 4096;
    const int PageCount = 64;

    sealed class OneFont : Peer.FontMapper
    {
        readonly SKTypeface m_typeface = SKTypeface.FromStream(OpenSans.Open());
        /// <summary>
        /// Ignores the style, so the peer uses the embedded font whatever family m_style names and
        /// whatever is installed.
        /// </summary>
        public override SKTypeface TypefaceFromStyle(Peer.IStyle style, bool ignoreFontVariants) => m_typeface;
    }

    readonly OneFont m_mapper = new();
    readonly Peer.Style m_style = new() { FontFamily = "Open Sans", FontSize = 36 };
    readonly GlyphoraBuffers m_buffers = new();
    readonly Random m_random = new(1);
    TextProcessor m_processor = null!;
    TextProcessSettings m_settings;

    // So many that none of their words is still remembered when its turn comes again.
    string[] m_quotes = [], m_pages = [];

    /// <summary>Each differs from the one before in one word, anywhere and of any length; the way back leads to the first again.</summary>
    string[] m_revisions = [];
    int m_pass;
    readonly Glyphora m_text = new();

    [GlobalSetup]
    public void Start()
    {
        m_quotes = [.. Enumerable.Range(0, QuoteCount).Select(_ => Write(84))];
        m_pages = [.. Enumerable.Range(0, PageCount).Select(_ => string.Join('\n', Enumerable.Range(0, 12).Select(_ => Write(424))))];
        List<string> revisions = [m_pages[0]];
        while (revisions.Count < QuoteCount) revisions.Add(ChangeOneWord(revisions[^1]));
        // Revisions A B C D become A B C D C B, so the step from the last to the first is a change
        // of one word too. AsEnumerable selects LINQ's Reverse; the list's own would reverse in
        // place and return nothing.
        m_revisions = [.. revisions, .. revisions[1..^1].AsEnumerable().Reverse()];

        m_settings = new() { layout = LayoutSettings.Default, fontSize = 36, baseDirection = TextDirection.Auto, enableWordWrap = true };
        m_settings.layout.maxWidth = 900;
        GlyphoraSettings.SetInstance(new());
        m_processor = new(m_buffers);
        m_processor.SetFontProvider(new(OpenSans.Create(), null));
        m_buffers.EnsureRentBuffers(0);
        // A copy, equal to m_quotes[0] but not the same object.
        m_text.SetText(new string(m_quotes[0]));
        // Words are kept from their second time on.
        for (var i = 0; i < 3; i++)
        {
            LayAnew(m_quotes[0]);
            LayAnew(m_pages[0]);
        }
    }

    /// <summary>Words as long as those of a language, and a sign now and then.</summary>
    string Write(int length)
    {
        var text = new System.Text.StringBuilder();
        while (text.Length < length)
        {
            text.Append(Word());
            text.Append(m_random.Next(8) == 0 ? ", " : " ");
        }
        // The loop ends with at least length characters, so the cut stays in range. With the full
        // stop the result has exactly that length: 83 + 1 for a quote.
        return text.ToString(0, length - 1) + '.';
    }

    /// <summary>
    /// The upper bound is exclusive, so words have 1 to 8 letters.
    /// </summary>
    string Word() => m_random.GetString("abcdefghijklmnopqrstuvwxyz", m_random.Next(1, 9));

    string ChangeOneWord(string page)
    {
        // Only runs of small letters count as words, so signs and line breaks survive. In "abc,
        // de." the second word is at index 5, and the text before 5 and from 7 on is kept.
        var words = System.Text.RegularExpressions.Regex.Matches(page, "[a-z]+");
        var word = words[m_random.Next(words.Count)];
        return page[..word.Index] + Word() + page[(word.Index + word.Length)..];
    }

    [Benchmark]
    public float PeerQuote() => LayWithPeer(m_quotes[++m_pass % QuoteCount]);

    [Benchmark]
    public float QuoteOfNewWords() => LayAnew(m_quotes[++m_pass % QuoteCount]);

    [Benchmark]
    public float QuoteOfKnownWords() => LayAnew(m_quotes[0]);

    [Benchmark]
    public float PeerPage() => LayWithPeer(m_pages[++m_pass % PageCount]);

    [Benchmark]
    public float PageOfNewWords() => LayAnew(m_pages[++m_pass % PageCount]);

    [Benchmark]
    public float PageOfKnownWords() => LayAnew(m_pages[0]);

    [Benchmark]
    public float PageWithOneWordChanged() => Lay(m_revisions[++m_pass % m_revisions.Length]);

    [Benchmark]
    public void SetTheSameText() => m_text.SetText(m_quotes[0]);

    float LayWithPeer(string text)
    {
        var block = new Peer.TextBlock { FontMapper = m_mapper, MaxWidth = 900 };
        block.AddText(text, m_style);
        block.Layout();
        return block.MeasuredHeight;
    }

    float LayAnew(string text)
    {
        m_processor.ReleaseParagraphCaches();
        return Lay(text);
    }

    float Lay(string text)
    {
        // The order matters: without the invalidation the first pass could keep the data of the
        // text before, and lines, positions and height each build on the step before them.
        m_processor.InvalidateFirstPassData();
        m_processor.EnsureFirstPass(text, m_settings);
        // Width and size repeat those in m_settings and in LayWithPeer; all must agree for the
        // comparison to hold.
        m_processor.EnsureLines(900, 36, true);
        m_processor.EnsurePositions(m_settings);
        return m_processor.ResultHeight;
    }
}
