using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

/// <summary>A place beside the campaign where a quote may be waiting. Each way of playing binds its own.</summary>
public interface IQuoteElsewhere
{
    /// <summary>The lowest is offered first.</summary>
    int Order { get; }

    /// <summary>What the menu's button calls it; null while nothing waits there.</summary>
    string? FindQuote();

    /// <summary>Leads there from the menu.</summary>
    void Open();
}

/// <summary>Whoever has solved the whole campaign still finds a quote behind every button that says "Play".</summary>
public sealed class QuotesElsewhere(EndlessLevelsCountProvider campaign, LevelConfigController levels, List<IQuoteElsewhere> places)
{
    /// <summary>As long as nobody knows how many levels there are, there may be more.</summary>
    public bool IsCampaignSolved =>
        campaign.GetMaxLevelsCount() > 0 && campaign.IsLevelsChainEnded && levels.GetCurrentLevelData(Meta.ELevelMode.Endless) is null;

    /// <summary>Null before the end of the campaign, and when there is nothing left today.</summary>
    public IQuoteElsewhere? Next => IsCampaignSolved ? places.OrderBy(place => place.Order).FirstOrDefault(place => place.FindQuote() is not null) : null;
}
