/*
 * Builds the nodes of the coins counter and, in the same pass, fills the fields that CoinsPanel
 * works with: content, landing icon, text, coin pool and particles.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.App;

sealed class CoinsPanelTemplate : Template<CoinsPanel>
{
    const float CoinSize = 56;

    protected override Node Build(CoinsPanel panel)
    {
        panel.m_layerOrder = 20;
        // Spaces in the format are literal, so 1234567 gives " 1 234 567"; ShowedCoins trims those
        // left over in front of shorter numbers.
        panel.m_defaultFormat = "# ### ### ##0";
        var flying = new Node("Flying", rect: UiRect.Fill());
        panel.m_coinPool = new(flying, static () => Kit.Icon("coin", UiRect.Box(CoinSize, CoinSize), Color.White));
        // The shine sits on the middle of the pill's coin: 220 + 32 + 56 / 2 = 280 across, 56 + 96
        // / 2 = 104 down. Move them together.
        return new("CoinsPanel", rect: UiRect.Fill())
        {
            panel,
            Kit.Pill(panel.m_content = UiRect.Box(232, 96, 220, -56, Anchor.TopLeft),
                panel.m_targetTag = Kit.Icon("coin", UiRect.Box(CoinSize, CoinSize, 32, anchor: Anchor.Left), Color.White),
                Kit.Text("0", 42, out panel.m_coinsValue, FontWeight.Bold, rect: UiRect.Fill(left: 96, right: 24))),
            flying,
            new Node("Shine", rect: UiRect.Box(10, 10, 280, -104, Anchor.TopLeft)) { (panel.m_increaseFxParticleSystem = new ParticleSystem(Shine(), playsByItself: false)) },
        };
    }

    static ParticleSettings Shine() => new()
    {
        Sprite = Resources.Load<Sprite>("spark"), Duration = 0.3f, Bursts = [new(0, 8)], Speed = (80, 200), Drag = 0.9f, Life = (0.3f, 0.6f), Size = (14, 30),
        StartColor = Kit.Gold, SizeOverLife = new(new CurveKey(0, 1), new CurveKey(1, 0)),
    };
}
