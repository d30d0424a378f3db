using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Rewards;

/// <summary>On the page of a book.</summary>
public sealed class AlbumThematicEventRewardWidget : AlbumRewardWidget
{
    (string EventName, int Index)? m_page;

    [Inject(Optional = true)] IAlbumThematicEventRewardProvider? Rewards { get; set; }

    /// <param name="page">Null for one that has given its pack.</param>
    public void SetPage((string EventName, int Index)? page)
    {
        m_page = page;
        UpdateRewardView();
    }

    protected override Sprite? FindIcon() => m_page is var (eventName, index) ? Rewards?.GetAlbumRewardForThematicEvent(index, eventName)?.GetPackIcon() : null;
}
