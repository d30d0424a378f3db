namespace Zarnock.Game.Services;

public sealed class GdprData
{
    /// <summary>The name of the law that last held for the player.</summary>
    public string? DialogType { get; set; }
    public bool ShareAdvertisementData { get; set; }
    public bool ShareAnalyticsAndSupportData { get; set; }
    public bool AcceptPrivacyPolicy { get; set; }

    /// <summary>He has agreed in the form of the consent service.</summary>
    public bool AcceptPrivacyPolicyGoogle { get; set; }

    /// <summary>No law asks for his consent where he is.</summary>
    public bool FreeZone { get; set; }

    /// <summary>He was asked, and said no. Only he can take that back.</summary>
    public bool Declined { get; set; }
}
