using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Save;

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

[StoredAs("Zarnock.Consent.GdprModel")]
public sealed class GdprModel : DataModel<GdprData>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>Takes over the answers that earlier versions kept in the preferences.</summary>
sealed class GdprModelMigration(GdprModel model) : AbstractMigration
{
    protected override void Execute()
    {
        var data = model.Data;
        data.ShareAnalyticsAndSupportData |= IsSet("ShareAnalyticsAndSupportData");
        data.ShareAdvertisementData |= IsSet("ShareAdvertisementData");
        data.AcceptPrivacyPolicy |= IsSet("AcceptPrivacyPolicy");
        data.AcceptPrivacyPolicyGoogle |= IsSet("AcceptPrivacyPolicyGoogle");
        data.FreeZone |= IsSet("freeGdprLocation");
        data.DialogType ??= Preferences.GetString("DialogType");
        model.Save();
        Completed = true;

        static bool IsSet(string key) => Preferences.GetInt(key) == 1;
    }
}
