/*
 * Covers an event's button while the event is locked. The node's active state is the lock itself:
 * Initialize sets it from the schedule entry, IsLocked reads it, and PlayAnimation clears it once
 * the unlock has been played.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Lies over the button of an event that is still to come, and tells at which level. Pressed, its lock rattles.</summary>
public class BaseEventEnterButtonLockedWidget : UiComponent
{
    [Wired] internal Button m_button = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal LockAnimation m_lockAnimation = null!;
    [Wired] internal UnlockAnimation m_unlockAnimation = null!;
    [Wired] internal Glyphora m_titleText = null!, m_unlockLevelText = null!;
    /// <summary>
    /// The translated text takes the level to unlock as its argument.
    /// </summary>
    internal string m_unlockLocalizationKeyId = "event.unlock_level";

    public bool IsLocked => Node.ActiveSelf;

    /// <param name="entry">Null takes it away.</param>
    public virtual void Initialize(EventFirstStreamScheduleData? entry)
    {
        Node.ActiveSelf = entry is not null;
        if (entry is not null) m_unlockLevelText.SetText(Terms.Translate(m_unlockLocalizationKeyId, entry.LevelToUnlock));
    }

    public void SetTitle(string title) => m_titleText.SetText(title);

    /// <summary>
    /// The cover goes only after the padlock's animation and the fade, so IsLocked stays true until
    /// both are over. DestroyToken ends the wait if the widget is destroyed meanwhile.
    /// </summary>
    public async Task PlayAnimation()
    {
        await m_unlockAnimation.PlayUnlockAnimation(DestroyToken);
        await m_canvasGroup.FadeTo(0, Kit.ArriveTime).WaitAsync(DestroyToken);
        Node.ActiveSelf = false;
    }

    protected virtual void OnButtonClick() => m_lockAnimation.PlayLockedAnimation();

    protected override void OnAwake() => m_button.Clicked += OnButtonClick;
}
