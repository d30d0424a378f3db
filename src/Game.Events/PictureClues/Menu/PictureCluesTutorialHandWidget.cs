using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Points at the button for a few seconds.</summary>
public sealed class PictureCluesTutorialHandWidget : UiComponent
{
    [Wired] internal TutorialHandController m_handController = null!;
    internal float m_duration = 4;

    public void ShowWidget(Node target)
    {
        Tweens.Kill(this);
        m_handController.PointAt(target, shift: new(190, -10, 0));
        Tween.After(m_duration, m_handController.Withdraw).SetId(this);
    }

    public void HideWidget() => Tweens.Kill(this, complete: true);

    protected override void OnDestroyed() => Tweens.Kill(this);
}
