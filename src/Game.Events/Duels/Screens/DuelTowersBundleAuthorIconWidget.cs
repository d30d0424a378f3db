/*
 * Adds a stand with the difficulty to the portrait, and lets the whole be faded. BuildOnStand
 * wraps the inherited Build and must be used in its place, as it creates the canvas group and the
 * stand that the other methods need. The tower keeps one such portrait for each state and crosses
 * from one to the next by fading.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

/// <summary>An opponent on their tower, over a stand that tells how hard they are. A tower has one for each of its states.</summary>
public sealed class DuelTowersBundleAuthorIconWidget : DuelTowersAuthorIconWidget
{
    const float FadeTime = 0.35f;

    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Shape m_standImage = null!;
    [Wired] internal Glyphora m_difficultyText = null!;

    public Node BuildOnStand(UiRect rect)
    {
        var root = Build(rect);
        var stand = Kit.Plate(UiRect.Box(300, 70, 0, -44, Anchor.Bottom), Kit.Track, Kit.PaperEdge, 8, 26,
            Kit.Text("", 32, out m_difficultyText, FontWeight.Bold, rect: UiRect.Fill(16, 8, 16)).OneLine());
        m_standImage = stand.GetComponent<Shape>()!;
        root.Add(m_canvasGroup = new CanvasGroup { BlocksRaycasts = false });
        root.Add(stand);
        return root;
    }

    /// <summary>
    /// Only the alpha changes, so a hidden portrait still loads and can be faded in later.
    /// </summary>
    public void SetVisible(bool isVisible) => m_canvasGroup.Alpha = isVisible ? 1 : 0;

    public void SetDifficultyText(string text) => m_difficultyText.SetText(text);

    public Tween PlayUnlockBundleAnimation(bool isShow) => m_canvasGroup.FadeTo(isShow ? 1 : 0, FadeTime);

    public Sequence PlayCompletedBundleAnimation(bool isShow) =>
        new Sequence().Append(Node.Swell(1.12f, FadeTime)).Join(PlayUnlockBundleAnimation(isShow));

    protected override void OnVisualDataLoaded(DuelTowersBotIconsVisualData data)
    {
        // The base sets the ring first; the locked state then puts the stand's colour over it.
        base.OnVisualDataLoaded(data);
        var stand = data.GetStand(State);
        (m_standImage.Color, m_standImage.EdgeColor, m_difficultyText.Color) = (stand.StandTopColor, stand.StandBottomColor, stand.DifficultyTextColor);
        if (State == EDuelTowersBundleState.Locked) m_backgroundImage.Color = stand.StandTopColor;
    }
}
