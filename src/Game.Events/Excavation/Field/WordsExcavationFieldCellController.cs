using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>One block, with what lies under it.</summary>
public sealed class WordsExcavationFieldCellController(
    WordsExcavationDataModel model, VibrationController vibration, WordsExcavationLocalDataProvider localData, GetItemAnalyticsService analytics,
    RewardApplyBehaviourFactory rewards) : BaseFieldInteractableCellController<WordsExcavationFieldCellView, FieldCellData>
{
    /// <summary>Given, and not yet seen.</summary>
    RewardData? m_bonus;

    public Node Node => View.Node;
    public Button Button => View.ButtonWidget.m_targetButton;
    public Vector2 Position => View.Rect.AnchoredPosition;
    public bool HasLetter => Data.Value != "" && Bonus is null;

    /// <summary>As the reports call it.</summary>
    public string Kind => Bonus is not null ? "bonus_cell" : Data.MaxStrength > 1 ? "hard_cell" : "regular_cell";

    int? Bonus => WordsExcavationFieldCellData.BonusOf(Data.Value);

    /// <summary>With the hit that opens it, so that closing the game loses nothing.</summary>
    public void GrantBonus()
    {
        var place = new Coordinate(Data.X, Data.Y);
        if (Bonus is not (> 0 and var count) || model.IsRewardCollectedFromCell(place)) return;
        model.MarkRewardAsCollected(place);
        rewards.Grant(m_bonus = WordsExcavationRewardsProvider.Pickaxes(count));
        analytics.SendGetItemAnalyticsEvent(m_bonus, "free", "event_screen");
    }

    public void SetFillBackgroundInstant(Color color) => View.SetBackgroundColor(color);

    public void PlayFillBackgroundAnimation(Color color)
    {
        vibration.PlayCustomVibration(localData.Data.FillCellHapticPattern);
        View.PlayFillBackgroundAnimation(color);
    }

    public override void Initialize(WordsExcavationFieldCellView view, FieldCellData data)
    {
        base.Initialize(view, data);
        if (!HasLetter) view.SetValue("");
    }

    protected override Task PlayHitAnimation(int strength, CancellationToken token)
    {
        vibration.PlayCustomVibration(localData.Data.HitCellHapticPattern);
        return base.PlayHitAnimation(strength, token);
    }

    protected override Task PlayOpenAnimation(CancellationToken token)
    {
        vibration.PlayCustomVibration(localData.Data.DestroyCellHapticPattern);
        return Task.WhenAll(base.PlayOpenAnimation(token), m_bonus is null ? Task.CompletedTask : View.ShowReward(m_bonus, token));
    }
}

public sealed class WordsExcavationFieldCellView : BaseInteractableFieldCellView
{
    static readonly Color s_clay = Color.Hex("D9A877"), s_clayEdge = Color.Hex("B9854F"), s_rock = Color.Hex("8D93A3"), s_rockEdge = Color.Hex("666D80");

    [Wired] internal Shape m_valueBackImage = null!, m_block = null!;
    [Wired] internal Node m_texture = null!, m_cracks = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    internal float m_applyRewardDelay = 0.5f;

    public static Color ChipColor => s_clayEdge;

    public void Place(Vector2 position, WordsExcavationFieldCellSizeData layout, float rotation, bool isHard)
    {
        (Rect.AnchoredPosition, Rect.SizeDelta, m_valueBackImage.Rect.SizeDelta) = (position, layout.CellSize, new(2 * layout.CellLetterBackOffset));
        (m_block.Color, m_block.EdgeColor) = isHard ? (s_rock, s_rockEdge) : (s_clay, s_clayEdge);
        m_texture.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(rotation));
        SetFontSize(layout.FontSize);
    }

    public override void SetFullStrengthStateInstant() => Show(isOpen: false, isCracked: false);

    public override void SetCrackedStateInstant(int strength) => Show(isOpen: false, isCracked: true);

    public override void SetOpenedStateInstant() => Show(isOpen: true, isCracked: false);

    public override Task PlayCrackAnimation(int strength, CancellationToken token)
    {
        SetCrackedStateInstant(strength);
        Bounce(m_block.Node, from: 0.9f);
        return Task.CompletedTask;
    }

    public override Task PlayOpenAnimation(CancellationToken token)
    {
        SetOpenedStateInstant();
        Bounce(m_valueSource.Node, from: 0.5f);
        return Task.CompletedTask;
    }

    public void SetBackgroundColor(Color color) => (m_valueBackImage.Color, m_valueBackImage.Node.ActiveSelf) = (color, true);

    public void PlayFillBackgroundAnimation(Color color)
    {
        SetBackgroundColor(color);
        Bounce(m_valueBackImage.Node, from: 0.4f);
    }

    /// <summary>One that the player has already. It is looked at, and then flies to its counter.</summary>
    public async Task ShowReward(RewardData reward, CancellationToken token)
    {
        Node.MoveLast();
        m_rewardWidget.SpawnRewards([reward]);
        m_rewardWidget.MarkGranted();
        m_rewardWidget.ShowAllRewards(instant: false);
        await Wait.Seconds(m_applyRewardDelay, token);
        await m_rewardWidget.PlayRewardAnimation().WaitAsync(token);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void Show(bool isOpen, bool isCracked) => (m_valueSource.Node.ActiveSelf, m_block.Node.ActiveSelf, m_cracks.ActiveSelf) = (isOpen, !isOpen, isCracked);

    void Bounce(Node part, float from)
    {
        part.LocalScale = new(from);
        part.ScaleTo(1, Kit.ArriveTime).SetEase(TweenEase.OutBack).SetId(this);
    }
}

sealed class WordsExcavationFieldCellTemplate : Template<WordsExcavationFieldCellView>
{
    const float Corner = 26;

    protected override Node Build(WordsExcavationFieldCellView cell)
    {
        var reward = RewardTemplates.Row(UiRect.Box(0, 0), out cell.m_rewardWidget);
        reward.LocalScale = new(0.8f);
        return new Node("Block", rect: UiRect.Box(150, 150))
        {
            cell,
            new TouchArea(),
            new Button { Transition = ControlTransition.None },
            new Node("Found", active: false, rect: UiRect.Fill()) { (cell.m_valueBackImage = new Shape { Corners = Corners.Round, RaycastTarget = false }) },
            Kit.Text("", 80, out cell.m_valueSource, FontWeight.ExtraBold),
            new Node("Stone", rect: UiRect.Fill(5, 13, 5, 3))
            {
                (cell.m_block = new Shape { Corners = Corner, EdgeHeight = 10, RaycastTarget = false }),
                (cell.m_texture = Kit.Icon("dig-grain", UiRect.Fill(14, 14, 14, 14), Color.White)),
                (cell.m_cracks = Kit.Icon("dig-cracks", UiRect.Fill(), Color.White)),
            },
            reward,
        }.Lit(Corner).With(out cell.m_buttonWidget);
    }
}

/// <summary>What flies off a block that is hit.</summary>
sealed class ChipsTemplate(int count) : Template<EffectComponent>
{
    protected override Node Build(EffectComponent effect)
    {
        var chips = new ParticleSystem(new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("dot"), Duration = 0.1f, Bursts = [new(0, count)], Area = new(90, 90), Life = (0.3f, 0.55f), Speed = (350, 800), Drag = 0.98f,
            Size = (18, 44), StartColor = WordsExcavationFieldCellView.ChipColor, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }, playsByItself: false);
        effect.m_effects = [chips];
        return new("Chips") { effect, new Node("Particles") { chips } };
    }
}
