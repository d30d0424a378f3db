/*
 * Runs one chapter's page by passing the same marks and scores to the progress bar and to the
 * puzzle pieces. InitPageNumber, SetUp and InitializePicture come first, as Init uses the settings
 * and UpdateState the page number and event name they store. SetProgress shows a score at once,
 * PlayProgressAnimation moves to it. A flag in the preferences remembers that the lock has still
 * to be seen falling.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>The page of one chapter: its picture under the pieces, and how far it has come.</summary>
public sealed class PageController : UiComponent
{
    public enum BookPageState
    {
        Locked = 0,
        InProgress = 1,
        CompletedChapter = 2,
        CompletedEvent = 3,
    }

    [Wired] internal BookProgressBarController m_bookProgressBarController = null!;
    [Wired] internal ThematicsEventPictureWidget m_picture = null!;
    [Wired] internal Glyphora m_chapterText = null!, m_pictureTitleText = null!, m_completedText = null!;
    [Wired] internal Node m_completedEventStateRoot = null!;
    [Wired] internal CanvasGroup m_lockedState = null!;
    [Wired] internal UnlockAnimation m_unlockAnimation = null!;
    [Wired] internal ParticleSystem m_sparks = null!;
    [Wired] internal AlbumThematicEventRewardWidget m_albumReward = null!;
    internal float m_progressAnimationStartDelay = 0.2f;
    BookPageSettingsData? m_settings;
    string m_eventName = "";
    int m_pageNumber;

    /// <summary>The chapter is open, but the player has yet to see its lock fall.</summary>
    bool NeedPlayUnlockAnimation
    {
        // The key holds the page number but not the event, so books share it: page 2 of any book
        // uses "unlock_animation_2".
        get => Preferences.GetInt($"unlock_animation_{m_pageNumber}") == 1;
        set => Preferences.SetInt($"unlock_animation_{m_pageNumber}", value ? 1 : 0);
    }

    public void InitPageNumber(int pageNumber, int pagesCount)
    {
        m_pageNumber = pageNumber;
        m_chapterText.SetText(Terms.Translate("Chapter N", $"{pageNumber + 1}/{pagesCount}"));
    }

    /// <summary>How its picture is cut, and the colours of its book.</summary>
    public void SetUp(BookPageSettingsData? settings, EventBookStyle? style)
    {
        // Kept before the early return, because the cut of the picture matters even when the book
        // has no style.
        m_settings = settings;
        if (style is null) return;
        m_bookProgressBarController.AutoSet(style.ProgressBarColor);
        m_picture.Pieces.m_fillColor = style.ProgressBarColor;
        m_completedText.Color = style.CompletedTextColor;
    }

    /// <summary>
    /// The event name is stored on the way, for the album reward in UpdateState; InitPicture gives
    /// back the title to show.
    /// </summary>
    public void InitializePicture(string eventName, string pictureId) => m_pictureTitleText.SetText(m_picture.InitPicture(m_eventName = eventName, pictureId));

    public void Init(IReadOnlyList<PositionMarkData> marks)
    {
        m_bookProgressBarController.Init(marks);
        m_picture.Pieces.Init(marks, m_settings);
    }

    public void SetProgress(int score)
    {
        m_bookProgressBarController.SetProgress(score);
        m_picture.Pieces.SetProgress(score);
    }

    public void UpdateState(BookPageState state)
    {
        // One that an earlier book has left behind.
        if (state != BookPageState.InProgress && NeedPlayUnlockAnimation) NeedPlayUnlockAnimation = false;
        m_completedEventStateRoot.ActiveSelf = state == BookPageState.CompletedEvent;
        m_bookProgressBarController.Node.ActiveSelf = state != BookPageState.CompletedEvent;
        // An open chapter keeps its lock on view while the flag is set, so that
        // PlayUnlockAnimation has something to remove. MarkUnlockAnimation must therefore come
        // before this call.
        m_lockedState.Node.ActiveSelf = state == BookPageState.Locked || NeedPlayUnlockAnimation;
        // The album reward is offered only while the chapter can still be finished; null stands
        // for a finished one.
        m_albumReward.SetPage(state is BookPageState.Locked or BookPageState.InProgress ? (m_eventName, m_pageNumber) : null);
    }

    /// <summary>
    /// The steps follow one another: a short pause, then the bar, then the pieces, so the player
    /// sees the progress before what it opens.
    /// </summary>
    public Sequence PlayProgressAnimation(int newScore) => new Sequence()
        .AppendPause(m_progressAnimationStartDelay)
        .Append(m_bookProgressBarController.PlayProgressAnimation(newScore))
        .Append(m_picture.Pieces.PlayProgressAnimation(newScore));

    public Sequence PlayOpenChapterAnimation() =>
        new Sequence().Append(() => m_sparks.Play()).Append(m_picture.Node.ScaleTo(1.1f, 0.25f)).Append(m_picture.Node.ScaleTo(1, 0.25f));

    public void MarkUnlockAnimation() => NeedPlayUnlockAnimation = true;

    public void PlayUnlockAnimation()
    {
        if (!NeedPlayUnlockAnimation) return;
        // Cleared before the animation starts, so it plays once even if the page is closed midway.
        // The lock fades only after 0.4 seconds, while the unlock animation is already running.
        NeedPlayUnlockAnimation = false;
        m_unlockAnimation.PlayUnlockAnimation(DestroyToken).Forget();
        m_lockedState.FadeTo(0, 0.3f).SetDelay(0.4f);
    }
}
