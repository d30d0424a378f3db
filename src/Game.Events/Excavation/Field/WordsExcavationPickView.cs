using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The pickaxe, which is seen only while it strikes.</summary>
public sealed class WordsExcavationPickView : UiComponent
{
    const float SwingTime = 0.16f, Raised = -55, Struck = 18;

    [Wired] internal CanvasGroup m_group = null!;

    /// <summary>It turns about the end of its handle, so that its point comes down on the middle of its node.</summary>
    internal Node Build() => new("Pick", rect: UiRect.Box(0, 0))
    {
        this,
        new Node("Hand", rect: UiRect.Box(0, 0, 168, 21))
        {
            (m_group = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
            Kit.Icon(RewardModuleConfig.IconOf(RewardType.WordsExcavationCurrency), UiRect.Box(210, 210, -75, 75), Color.White),
        },
    };

    /// <summary>Ends in the moment in which it strikes.</summary>
    public Task PlayDiggingAnimation(Vector3 position, CancellationToken token)
    {
        Tweens.Kill(this);
        (Node.Position, m_group.Alpha) = (position, 1);
        var swing = Tween.FromTo(Raised, Struck, SwingTime, angle => m_group.Node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(angle)));
        new Sequence(this).Append(swing.SetEase(TweenEase.InQuad)).AppendPause(0.05f).Append(m_group.FadeTo(0, 0.15f));
        return Strike();

        async Task Strike() => await Wait.Seconds(SwingTime, token);
    }

    public void Clear()
    {
        Tweens.Kill(this);
        m_group.Alpha = 0;
    }
}
