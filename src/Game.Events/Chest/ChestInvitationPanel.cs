/*
 * Builds the invitation to a chest event and colours its chest. The template hangs one palette
 * container on the chest and keeps it in m_style; ShowEvent later initializes that same container
 * with the name of the event, which is known only then.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Chest;

/// <summary>Shows the chest, in the style that this run of it wears.</summary>
public sealed class ChestInvitationPanel : CampaignInvitationPanel
{
    [Wired] internal EventsPaletteBindersContainer m_style = null!;

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        base.ShowEvent(data, isNew);
        m_style.InitializeFor(data.EventName);
    }
}

sealed class ChestInvitationPanelTemplate : Template<ChestInvitationPanel>
{
    protected override Node Build(ChestInvitationPanel panel)
    {
        var chest = new ChestEventAnimationController().Build();
        chest.Add(panel.m_style = new());
        return panel.Build(chest);
    }
}

sealed class ChestEnterButtonTemplate() : CurrencyEnterButtonTemplate("chest");
