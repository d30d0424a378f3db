using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Fireworks;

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
        .. popup.BuildStakes(), popup.m_priceRoot = OutOfMistakesTemplates.Note(), .. popup.BuildOffers(),
        RevivePopup.BuildDecline(out popup.m_giveUpButton, out popup.m_giveUpFadeGroup),
    ]);
}
