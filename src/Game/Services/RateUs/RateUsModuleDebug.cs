/*
 * Lets a debug panel read and change the stored debug values of the rating prompt, and open the
 * prompt on demand. The getters read straight from the model's data, while the setters go through
 * Keep, so that each change is saved as soon as it is made.
 */
using System.ComponentModel;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

public sealed class RateUsModuleDebug(IRateUsModule module, RateUsDataModel model)
{
    const string Group = "Rate Us";

    [Category(Group), DisplayName("Use Debug")] public bool UseDebug { get => Values.UseDebugValues; set => Keep(() => Values.UseDebugValues = value); }
    [Category(Group)] public int DebugLevelToShow { get => Values.DebugLevelToShow; set => Keep(() => Values.DebugLevelToShow = value); }
    [Category(Group)] public int RatingThanksAction { get => Values.RatingForThanksAction; set => Keep(() => Values.RatingForThanksAction = value); }
    [Category(Group)] public int RatingNativeAction { get => Values.RatingForOpenNativeAction; set => Keep(() => Values.RatingForOpenNativeAction = value); }

    RateUsDebugData Values => model.Data.RateUsDebugData;

    [Category(Group), DisplayName("Show Rate Us"), Sort(0)]
    public void ShowRateUs() => module.ShowRateUs();

    void Keep(Action change)
    {
        // The change has to run first, or Save would write the old value.
        change();
        model.Save();
    }
}
