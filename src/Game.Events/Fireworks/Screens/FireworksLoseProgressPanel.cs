using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>Asks once more before a level is given up, and the booster with it.</summary>
public sealed class FireworksLoseProgressPanel : LoseProgressPopupPanel
{
    public const string RevivePlacement = "fireworks";

    [Wired] internal FireworksLoseProgressWidget m_loseProgressWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_loseProgressWidget.Show();
    }

    protected override string GetReviveAnalyticsPlacement() => RevivePlacement;
}

sealed class FireworksLoseProgressPanelTemplate : Template<FireworksLoseProgressPanel>
{
    protected override Node Build(FireworksLoseProgressPanel panel)
    {
        var picture = FireworksKit.Box(out var box);
        box.ShowInstant(current: 1, max: 1);
        return panel.Build(Kit.Badge("rocket", Kit.Coral),
            Kit.Title("revive.sure"), picture, FireworksLoseProgressWidget.Create(out panel.m_loseProgressWidget), Kit.Message(out _, "fireworks.at_stake", 40));
    }
}
