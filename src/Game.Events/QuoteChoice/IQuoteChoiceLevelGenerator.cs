namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Draws where the reels stop, and stores it. The themes must be loaded.</summary>
public interface IQuoteChoiceLevelGenerator
{
    void Generate();

    /// <summary>Mood and length stay where the new theme still has them.</summary>
    void RegenerateTheme();
    void RegenerateMood();
    void RegenerateLength();

    /// <summary>False unless all three are given.</summary>
    bool DebugGenerateLevel(string bundleId, EQuoteChoiceLength length, EQuoteChoiceMood mood);
}
