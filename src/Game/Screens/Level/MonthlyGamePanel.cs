using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>The screen of a day's level. It leads back to the calendar.</summary>
public sealed class MonthlyGamePanel : BaseGamePanel
{
    protected override string BannerPlacement => "Banner_daily_challenge";

    protected override ELevelMode GetLevelMode() => ELevelMode.MonthlyEvent;

    protected override void ShowMenu() => UIManager.ShowPanel<MonthlyEventPanel>(new MonthlyEventPanelData(EMonthlyOpenState.Result));

    /// <summary>Each day has its own, as the player may go from one to another.</summary>
    protected override void IncreaseAttemptsCount()
    {
        var (attempts, levelId) = (User.Data.LevelsData.Current.LevelAttemptsCount, CurrentData!.GetLevelId());
        attempts[levelId] = attempts.GetValueOrDefault(levelId) + 1;
        User.Save();
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        UIManager.HidePanel<MonthlyGamePanel>();
    }
}

sealed class MonthlyGamePanelTemplate : GamePanelTemplate<MonthlyGamePanel, MonthlyGamePlayInstaller>
{
    protected override Node Title() => Title(new MonthlyQuoteProgressWidget());
}
