/*
 * Lays a button as large as its parent, and a padlock, over what is locked. Build makes the nodes
 * and keeps the message key, which is translated only at a touch; OnAwake ties the button to the
 * rattle and the bubble. The owner shows or hides the whole lock with SetActive, or opens it with
 * PlayUnlockAnimation.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

/// <summary>The lock on a tower or on the chest. Touched, it rattles and tells what opens it.</summary>
public sealed class DuelTowersLockedWidget : UiComponent
{
    [Wired] internal Button m_lockedButton = null!;
    [Wired] internal LockAnimation m_lockAnimation = null!;
    [Wired] internal UnlockAnimation m_unlockAnimation = null!;
    [Wired] internal LockedBubbleWidget m_lockedBubbleWidget = null!;
    internal string m_messageKey = "";

    /// <summary>All of its parent can be touched.</summary>
    public Node Build(UiRect place, string messageKey)
    {
        m_messageKey = messageKey;
        var padlock = EventLock.Create(UiRect.Fill(), Kit.Ink, out m_unlockAnimation);
        m_unlockAnimation.m_lockRoot.Node.GetComponent<Image>()!.Color = Color.White;
        padlock.Add(Kit.Box(UiRect.Fill(-18, -18, -18, -18), Kit.Plum, Corners.Round));
        // Children are drawn in order, so the disc just added would cover the padlock. As first
        // child it lies behind, and its insets of -18 let it stand out by 18 on each side.
        padlock.Children[^1].MoveFirst();
        return new("Locked", rect: UiRect.Fill())
        {
            this,
            new TouchArea(),
            (m_lockedButton = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
            (m_lockAnimation = new() { m_lockScaleRoot = padlock }),
            new Node("Place", rect: place) { padlock, BaseBoosterBubbleWidget.Create(out m_lockedBubbleWidget, y: 24) },
        };
    }

    public void SetActive(bool isActive) => Node.ActiveSelf = isActive;

    public void PlayUnlockAnimation()
    {
        // Switched off first, so that a touch during the opening cannot start the rattle.
        m_lockedButton.IsInteractable = false;
        // Nobody waits for the end. The token stops the animation if the widget is destroyed
        // halfway.
        m_unlockAnimation.PlayUnlockAnimation(DestroyToken).Forget();
    }

    protected override void OnAwake() => m_lockedButton.Clicked += PlayLockedAnimation;

    void PlayLockedAnimation()
    {
        m_lockAnimation.PlayLockedAnimation();
        m_lockedBubbleWidget.UpdateMessageText(Terms.Translate(m_messageKey));
        m_lockedBubbleWidget.ShowWidget();
    }
}
