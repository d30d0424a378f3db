using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens.Activities;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersWinProgressPlayerWidget : DuelTowersWinProgressWidget
{
    [Wired] internal ActivitySource m_emotion = null!;

    public override void Initialize(int score, bool isWinner)
    {
        base.Initialize(score, isWinner);
        m_nameText.SetText(Terms.Translate("duel.you"));
        m_emotion.SetActive(isWinner);
    }

    protected override Node Portrait(UiRect rect)
    {
        var portrait = DuelKit.Player(rect, out var face);
        portrait.Add(m_emotion = new ImageActivity { m_targetSource = face, m_sprites = new(Resources.Load<Sprite>("player-glad"), Resources.Load<Sprite>("player-glum")) });
        return portrait;
    }
}
