/*
 * Shows one block as whole, cracked or open, with the colour and the reward that can follow once
 * it is open. The three states go through Show, which sets letter, stone and cracks together, so
 * that nothing stays behind from the state before. The animations set the final state first and
 * then bounce one part, so a tween that is cut short still leaves the right parts visible.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationFieldCellView : BaseInteractableFieldCellView
{
    static readonly Color s_clay = Color.Hex("D9A877"), s_clayEdge = Color.Hex("B9854F"), s_rock = Color.Hex("8D93A3"), s_rockEdge = Color.Hex("666D80");

    [Wired] internal Shape m_valueBackImage = null!, m_block = null!;
    [Wired] internal Node m_texture = null!, m_cracks = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    internal float m_applyRewardDelay = 0.5f;

    public static Color ChipColor => s_clayEdge;

    /// <summary>
    /// The back of the letter fills the block, and its SizeDelta comes on top: with an offset of 4,
    /// a block of 100 gets a back of 108. The builder takes isHard from the stage's strength and
    /// not from the hits left, so a rock that is down to its last hit is still a rock when the grid
    /// is built again.
    /// </summary>
    public void Place(Vector2 position, WordsExcavationFieldCellSizeData layout, float rotation, bool isHard)
    {
        (Rect.AnchoredPosition, Rect.SizeDelta, m_valueBackImage.Rect.SizeDelta) = (position, layout.CellSize, new(2 * layout.CellLetterBackOffset));
        (m_block.Color, m_block.EdgeColor) = isHard ? (s_rock, s_rockEdge) : (s_clay, s_clayEdge);
        // Turns the grain alone; the outlines of the blocks stay in line.
        m_texture.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(rotation));
        SetFontSize(layout.FontSize);
    }

    public override void SetFullStrengthStateInstant() => Show(isOpen: false, isCracked: false);

    /// <summary>
    /// The strength left makes no difference: a block with 2 hits to go looks like one with 1.
    /// </summary>
    public override void SetCrackedStateInstant(int strength) => Show(isOpen: false, isCracked: true);

    public override void SetOpenedStateInstant() => Show(isOpen: true, isCracked: false);

    public override Task PlayCrackAnimation(int strength, CancellationToken token)
    {
        SetCrackedStateInstant(strength);
        Bounce(m_block.Node, from: 0.9f);
        // Done at once, while the bounce still runs: whoever awaits this does not wait for the
        // tween. PlayOpenAnimation does the same.
        return Task.CompletedTask;
    }

    public override Task PlayOpenAnimation(CancellationToken token)
    {
        SetOpenedStateInstant();
        // The stone is hidden by now, so it is the letter that bounces.
        Bounce(m_valueSource.Node, from: 0.5f);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Activates the back as well, which is built inactive: a block that is in no completed word
    /// shows no colour.
    /// </summary>
    public void SetBackgroundColor(Color color) => (m_valueBackImage.Color, m_valueBackImage.Node.ActiveSelf) = (color, true);

    public void PlayFillBackgroundAnimation(Color color)
    {
        SetBackgroundColor(color);
        Bounce(m_valueBackImage.Node, from: 0.4f);
    }

    /// <summary>One that the player has already. It is looked at for a moment.</summary>
    public async Task ShowReward(RewardData reward, CancellationToken token)
    {
        // Moves the block behind its siblings in order, so that its neighbours don't cover the
        // reward.
        Node.MoveLast();
        m_rewardWidget.SpawnRewards([reward]);
        m_rewardWidget.MarkGranted();
        m_rewardWidget.ShowAllRewards(instant: false);
        await Wait.Seconds(m_applyRewardDelay, token);
    }

    public Task PlayRewardFlight(CancellationToken token) => m_rewardWidget.PlayRewardAnimation().WaitAsync(token);

    /// <summary>
    /// The bounces carry this view as their id, so one call ends them before they can touch nodes
    /// that are gone.
    /// </summary>
    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// The grain and the cracks are children of the stone's node, so hiding the stone hides them
    /// too.
    /// </summary>
    void Show(bool isOpen, bool isCracked) => (m_valueSource.Node.ActiveSelf, m_block.Node.ActiveSelf, m_cracks.ActiveSelf) = (isOpen, !isOpen, isCracked);

    /// <summary>
    /// Starts from the given scale whatever the part had before, and OutBack carries it a little
    /// past 1 before it settles there.
    /// </summary>
    void Bounce(Node part, float from)
    {
        part.LocalScale = new(from);
        part.ScaleTo(1, Kit.ArriveTime).SetEase(TweenEase.OutBack).SetId(this);
    }
}
