/*
 * Holds the bidi engine, the grapheme breaker and the word segmenter that texts share. The first
 * two are built with the class; the segmenter waits for the first read of WordSegmentation, which
 * fills it and then subscribes to settings changes. A change of the dictionaries refills that same
 * processor, so whoever holds it gets the new words.
 */
namespace Halvane;

/// <summary>What all texts use together.</summary>
static class SharedPipelineComponents
{
    static readonly Lazy<WordSegmentationProcessor> wordSegmentation = new(CreateWordSegmentation);

    public static BidiEngine BidiEngine { get; } = new();
    public static GraphemeBreaker GraphemeBreaker { get; } = new(UnicodeData.Provider);

    /// <summary>Knows the words of the settings' dictionaries.</summary>
    public static WordSegmentationProcessor WordSegmentation => wordSegmentation.Value;

    static WordSegmentationProcessor CreateWordSegmentation()
    {
        var processor = new WordSegmentationProcessor();
        InitializeSegmenters(processor);
        GlyphoraSettings.Changed += (in StateChange change) =>
        {
            if (GlyphoraSettings.Affects(change, GlyphoraSettings.Members.Dictionaries)) InitializeSegmenters(processor);
        };
        return processor;
    }

    /// <summary>A dictionary that is refused leaves the words as they were.</summary>
    static void InitializeSegmenters(WordSegmentationProcessor processor)
    {
        // The collection expression runs the whole query before Clear: CreateSegmenter throws on
        // an invalid dictionary, and the processor must still hold its old segmenters then.
        BestPathSegmenter[] segmenters = [.. GlyphoraSettings.Dictionaries.Select(CreateSegmenter)];
        processor.Clear();
        foreach (var segmenter in segmenters) processor.Register(segmenter);
    }

    /// <summary>
    /// The trie goes in as a Lazy, so registering a dictionary checks it but doesn't read its words
    /// yet.
    /// </summary>
    static BestPathSegmenter CreateSegmenter(WordSegmentationDictionary dictionary) => dictionary.IsValid
        ? new(new Lazy<DoubleArrayTrie>(() => LoadWords(dictionary)), dictionary.Script)
        : throw new InvalidOperationException($"Word segmentation dictionary '{dictionary.Name}' has invalid compiled data or target script.");

    /// <summary>Without its words a text is still shown; its lines then end anywhere.</summary>
    static DoubleArrayTrie LoadWords(WordSegmentationDictionary dictionary)
    {
        var words = new DoubleArrayTrie();
        try
        {
            words.Load(dictionary.ReadData());
        }
        catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException)
        {
            Cat.MeowError($"The dictionary \"{dictionary.Name}\" can't be read: {e.Message}");
            // An empty word list lets the Lazy keep a usable trie; an exception that got out of
            // here would be kept and thrown again at each access.
            words.Load(WordListCompiler.Compile([]));
        }
        return words;
    }
}
