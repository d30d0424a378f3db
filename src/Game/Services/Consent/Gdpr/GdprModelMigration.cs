/*
 * Merges consent answers from the preferences into GdprModel and saves them there.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Takes over the answers that earlier versions kept in the preferences.</summary>
sealed class GdprModelMigration(GdprModel model) : AbstractMigration
{
    protected override void Execute()
    {
        var data = model.Data;
        // Or-ing can only switch a flag on: a true already in the model survives a preference that
        // is not 1.
        data.ShareAnalyticsAndSupportData |= IsSet("ShareAnalyticsAndSupportData");
        data.ShareAdvertisementData |= IsSet("ShareAdvertisementData");
        data.AcceptPrivacyPolicy |= IsSet("AcceptPrivacyPolicy");
        data.AcceptPrivacyPolicyGoogle |= IsSet("AcceptPrivacyPolicyGoogle");
        data.FreeZone |= IsSet("freeGdprLocation");
        // A law already named in the model wins over the preference.
        data.DialogType ??= Preferences.GetString("DialogType");
        model.Save();
        // Reached only if Save has not thrown.
        Completed = true;

        static bool IsSet(string key) => Preferences.GetInt(key) == 1;
    }
}
