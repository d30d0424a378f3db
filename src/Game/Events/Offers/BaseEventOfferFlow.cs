using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Events;

/// <summary>Shows the popup of an offer, one at a time.</summary>
public abstract class BaseEventOfferFlow
{
    CancellationTokenSource? m_showing;

    public void ShowOfferPopup()
    {
        if (m_showing is null) ShowOfferPopupAsync().Forget();
    }

    public void CancelShowingOfferPopup() => m_showing?.Cancel();

    protected abstract Task Present(CancellationToken token);

    async Task ShowOfferPopupAsync()
    {
        using var showing = m_showing = new();
        try
        {
            await Present(showing.Token);
        }
        finally
        {
            m_showing = null;
        }
    }
}
