namespace Zarnock.Game.Services;

/// <summary>One advertisement.</summary>
/// <param name="Revenue">In US dollars; before it is shown, what it is expected to earn.</param>
public sealed record AdInfo(AdFormat Format, string AdUnitIdentifier, string NetworkName = "", double Revenue = 0)
{
    public string NetworkPlacement { get; init; } = "";
    public string Placement { get; init; } = "";
    public string CreativeIdentifier { get; init; } = "";
    public string RevenuePrecision { get; init; } = "";
    public object? WaterfallInfo { get; init; }
    public long LatencyMillis { get; init; }

    /// <summary>As reports call it.</summary>
    public string AdFormat => Format switch
    {
        Services.AdFormat.Interstitial => "INTER",
        Services.AdFormat.MediumRectangle => "MREC",
        _ => Format.ToString().ToUpperInvariant(),
    };

    /// <summary>Halves go to the even neighbour.</summary>
    public decimal RoundRevenue(int places) => Math.Round((decimal)Revenue, places);
}
