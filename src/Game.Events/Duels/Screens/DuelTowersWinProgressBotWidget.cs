using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersWinProgressBotWidget : DuelTowersWinProgressWidget
{
    [Wired] internal DuelTowersAuthorIconWidget m_iconWidget = null!;
    [Wired] internal Glyphora m_difficultyText = null!;

    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;

    public override void Initialize(int score, bool isWinner)
    {
        base.Initialize(score, isWinner);
        if (Bundles.GetCurrentEventBundle() is not { } tower) return;
        m_nameText.SetText(Terms.Translate(tower.AuthorNameKey));
        m_difficultyText.SetText(Terms.Translate(tower.DifficultyKey));
        m_iconWidget.VisualDataLoaded += data =>
        {
            m_column.Color = data.CurrentState.StandTopColor;
            m_nameText.Color = m_difficultyText.Color = data.CurrentState.DifficultyTextColor;
        };
        m_iconWidget.Initialize(tower.BundleIcon);
    }

    protected override IEnumerable<Node> Parts() =>
        [Kit.Text("", 32, out m_difficultyText, color: Color.White, rect: UiRect.Row(44, -168, left: 8, right: 8)).OneLine()];

    protected override Node Portrait(UiRect rect) => (m_iconWidget = new()).Build(rect);
}
