using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Conditions;

namespace Zarnock.Game.Flow;

/// <summary>Tells whether the player has come far enough for the calendar.</summary>
public sealed class MonthlyEventAvailableProvider(
    ICompletedLevelsCountProvider completedLevelsCountProvider, MonthlyEventLevelsConfig config, ILevelModeInfoProvider levelModeInfoProvider,
    EventFirstStreamDataProvider firstStreamDataProvider)
{
    /// <summary>There is a calendar, open or not.</summary>
    public bool IsEnabled => config.MonthlyEventMetaData is not null;

    /// <summary>Players who are led through their first events meet everything at a level of the campaign.</summary>
    public bool OpensWithCampaign => firstStreamDataProvider.WasEnabled;

    public bool IsAvailable() => IsEnabled && (OpensWithCampaign
        ? new EndlessLevelNumberCondition(GetUnlockLevel() + 1, levelModeInfoProvider).IsAvailable
        : GetLevelsCountLeftToUnlock() <= 0);

    public string GetLockedText() => OpensWithCampaign ? LockedTexts.AtLevel(GetUnlockLevel() + 1) : LockedTexts.AfterLevels(GetLevelsCountLeftToUnlock());

    public int GetUnlockLevel() => config.MonthlyAvailableLevel;

    public int GetLevelsCountLeftToUnlock() => GetUnlockLevel() - completedLevelsCountProvider.GetCompletedLevelsCount();
}
