/*
 * Draws one round marker on the strip of stages. Each state is a back colour and a content node,
 * and SwitchState swaps both, so Build must have created the back before a state is set.
 * WordsExcavationStagesController chooses the first state and later plays the change to the
 * completed one.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationStageItem : UiComponent
{
    /// <summary>
    /// Seconds until the marker turns into a check; the stages controller times the filling of its
    /// bar by it.
    /// </summary>
    public const float BounceDelay = 1.53f;

    Shape m_back = null!;
    Node? m_currentState;

    /// <param name="share">Of the strip's length.</param>
    internal Node Build(float share) => new("Stage", rect: UiRect.Box(92, 92, 0, 0, new(share, 0.5f), Anchor.Center))
    {
        this,
        (m_back = new Shape { Corners = Corners.Round, BorderWidth = 6, BorderColor = Kit.CardColor, RaycastTarget = false }),
    };

    public void SetStageNumberState(int number) => SwitchState(Kit.Track, Kit.Text($"{number}", 40, FontWeight.Bold, Kit.SoftInk));

    public void SetCompletedState() => SwitchState(Kit.Teal, Kit.Icon("check", UiRect.Box(50, 50), Color.White));

    public void SetGiftState() => SwitchState(Kit.Plum, Kit.Icon("gift", UiRect.Box(50, 50), Color.White));

    public void SetChestState()
    {
        // The chest is larger than the 92 units of Build, and the other states don't set the size
        // back.
        Rect.SizeDelta = new(136);
        SwitchState(Kit.Sky, new("Chest", rect: UiRect.Fill())
        {
            Kit.Icon("sea-chest", UiRect.Box(90, 49, 0, -17), Color.White), Kit.Icon("sea-chest-lid", UiRect.Box(90, 41, 0, 20), Color.White),
        });
    }

    /// <summary>
    /// After the pause of 1.53 seconds the check appears, and the marker grows for 0.12 and shrinks
    /// for 0.18, about 1.83 seconds in all. The sequence is bound to this component, which lets
    /// OnDestroyed kill it.
    /// </summary>
    public Task PlayCompleteStageAnimation(CancellationToken token) => new Sequence(this).AppendPause(BounceDelay).Append(SetCompletedState)
        .Append(Node.ScaleTo(1.25f, 0.12f)).Append(Node.ScaleTo(1, 0.18f)).WaitAsync(token);

    protected override void OnDestroyed() => Tweens.Kill(this);

    void SwitchState(Color color, Node state)
    {
        // Null on the first call; later the old content has to go, or the two would lie on top of
        // each other.
        m_currentState?.Destroy();
        Node.Add(m_currentState = state);
        m_back.Color = color;
    }
}
