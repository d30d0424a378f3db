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
        return processor;
    }
}
