using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events;

/// <summary>The popup of an event that is played in the campaign, with the way into its next level.</summary>
public abstract class CampaignEventPanel : BaseEventPanel
{
    [Inject] NextCampaignLevel NextLevel { get; set; } = null!;

    protected void OnPlayButtonClick() => NextLevel.Start(OnClosePanel);
}
