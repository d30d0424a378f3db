using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Shows the points of the week that a player loses with a level. Where there are none, it takes no room.</summary>
public sealed class WeeklyTournamentFailCurrencyContainer : LevelStakeWidget
{
    readonly WeeklyTournamentCurrencyWidget m_item = Template.Of<WeeklyTournamentCurrencyTemplate>().Create();
    BaseLevelData? m_level;

    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;

    public override bool HasItems => Points > 0 && Provider.IsTournamentActive && Provider.IsTournamentAvailable;

    int Points => m_level is null ? 0 : Provider.GetScoreForLevel(m_level);

    public static WeeklyTournamentFailCurrencyContainer Create()
    {
        var stake = new WeeklyTournamentFailCurrencyContainer();
        _ = new Node("Leagues", rect: UiRect.Box(520, 120)) { stake, stake.m_item.Node };
        return stake;
    }

    public override void Show(BaseLevelData? level)
    {
        m_level = level;
        m_item.UpdateVisual();
        m_item.SetCounter(Points);
    }
}

public sealed class WeeklyTournamentCurrencyWidget : UiComponent
{
    [Wired] internal Glyphora m_counterText = null!;
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;
    internal string m_counterFormat = "-{0}";

    public void UpdateVisual() => m_themeApplier.Apply();

    public void SetCounter(int count) => m_counterText.SetText(Terms.Translate(m_counterFormat, count));
}
