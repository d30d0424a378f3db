namespace Zarnock.Game.Services;

/// <summary>The law by which a player is asked about his data.</summary>
public enum DialogType
{
    None = 0,
    GDPR = 1,
    CCPA = 2,
}

/// <summary>Where the player is. It is looked up early in each start, and never kept.</summary>
public sealed class GeoData
{
    /// <summary>Two capital letters: "DE".</summary>
    public string? Country { get; set; }
    public string? Region { get; set; }
    public string? Ip { get; set; }
    public string? City { get; set; }
    public DialogType DialogType { get; set; }

    /// <summary>From which age on a player may agree for himself.</summary>
    public int MinAge { get; set; } = 16;

    /// <summary>False when no service has answered.</summary>
    public bool IsInited { get; set; }
    public bool InCalifornia { get; set; }
    public bool InEu { get; set; }
    public bool InCn => Country == "CN";

    public override string ToString() => $"[PrivacyPoliceGeoData IsInited={IsInited} InEu={InEu} InCn={InCn} "
        + $"Ip={Ip} Country={Country} City={City} InCalifornia={InCalifornia} DialogType={DialogType} MinAge={MinAge}]";
}
