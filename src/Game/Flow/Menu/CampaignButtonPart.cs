using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>Something on the button of the campaign, there as long as the button is.</summary>
public abstract class CampaignButtonPart : UiComponent
{
    /// <param name="makeRoom">To be told whether there is anything to be seen: the button grows for it.</param>
    public abstract void Show(Action<bool> makeRoom);

    public abstract void Hide();
}
