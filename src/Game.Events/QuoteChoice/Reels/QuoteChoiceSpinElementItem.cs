/*
 * Draws one place of a reel. SetData decides which of picture, question mark, locker and timer is
 * seen and fills in title and icon; the other methods then switch or animate the same nodes.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceSpinElementItem : BaseSpinElementItem<QuoteChoiceSpinData>
{
    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Node m_baseRoot = null!, m_questionRoot = null!, m_lockerRoot = null!, m_doneRoot = null!;
    [Wired] internal QuoteChoiceSpinIconLoaderWidget m_iconLoaderWidget = null!;
    internal Glyphora? m_titleText;
    /// <summary>
    /// Filled in by QuoteChoiceEnterButtonSpinItemTemplate; an item without a timer leaves it null,
    /// and SetData passes over it.
    /// </summary>
    internal QuoteChoiceInkTimerWidget? m_inkTimerWidget;

    public void SetDone(bool isDone) => m_doneRoot.ActiveSelf = isDone;

    public Task PlayDoneAnimation(CancellationToken token) => m_doneRoot.PopIn().WaitAsync(token);

    public Task PlayLockAnimation(CancellationToken token)
    {
        m_baseRoot.ActiveSelf = m_questionRoot.ActiveSelf = m_doneRoot.ActiveSelf = false;
        return m_lockerRoot.PopIn().WaitAsync(token);
    }

    /// <summary>The reel tries to move, and can't.</summary>
    public Task PlayLockSpinAnimation(CancellationToken token) => m_lockerRoot.PunchPosition(new(0, -36, 0), 0.4f, vibrato: 6).WaitAsync(token);

    protected override void SetData(QuoteChoiceSpinData? data)
    {
        // A place without data shows the question mark.
        data ??= QuoteChoiceSpinData.Question;
        m_baseRoot.ActiveSelf = data is { IsQuestion: false, IsLocker: false, IsTimer: false };
        (m_questionRoot.ActiveSelf, m_lockerRoot.ActiveSelf, m_doneRoot.ActiveSelf) = (data.IsQuestion, data.IsLocker, data.IsDone);
        m_inkTimerWidget?.Node.ActiveSelf = data.IsTimer;

        m_titleText?.SetText(data.Icon == "" ? data.TitleKey : Terms.Translate(data.TitleKey));
        m_titleText?.Color = data.TitleColor;
        (m_iconImage.Sprite, m_iconImage.Color) = data.Icon == "" ? (null, Color.Clear) : (Resources.Load<Sprite>(data.Icon), data.TitleColor);
        // Comes last, because a picture found by the loader replaces the sprite and colour set
        // above. It is called for an empty id too, as that stops a load begun for the item's
        // former data.
        m_iconLoaderWidget.LoadIcon(data.IconId, m_iconImage, m_titleText);
    }
}
