using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>Shows the marks that a lost level is about to put out.</summary>
public sealed class FireworksLoseProgressWidget : UiComponent
{
    [Wired] internal FireworksMarksWidget m_marks = null!;

    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    public static Node Create(out FireworksLoseProgressWidget widget)
    {
        widget = new();
        var marks = FireworksKit.Marks(out widget.m_marks);
        marks.Add(widget);
        return marks;
    }

    public void Show() => m_marks.ShowWarning(Model.Data.CurrentProgress, Provider.GetLevelsToActivateBooster());
}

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

/// <summary>The same warning as one of the offers that follow a defeat.</summary>
public sealed class FireworksLosePopup : RevivePopup
{
    [Wired] internal FireworksLoseProgressWidget m_loseProgressWidget = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_headerText.SetText(Terms.Translate("fireworks.title"));
        m_loseProgressWidget.Show();
    }
}

sealed class FireworksLosePopupTemplate : Template<FireworksLosePopup>
{
    protected override Node Build(FireworksLosePopup popup) => popup.Build(Kit.Badge("rocket", Kit.Coral),
    [
        popup.BuildHeader(), FireworksLoseProgressWidget.Create(out popup.m_loseProgressWidget), Kit.Message(out _, "fireworks.at_stake", 40),
        .. popup.BuildStakes("revive.note"), .. popup.BuildOffers(),
        RevivePopup.BuildDecline(out popup.m_giveUpButton, out popup.m_giveUpFadeGroup),
    ]);
}
