using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

sealed class RegattaRatingItemTemplate : Template<RegattaRatingItemWidget>
{
    const float Height = 172, Square = 25;

    protected override Node Build(RegattaRatingItemWidget lane)
    {
        var boat = RegattaKit.Boat(lane.m_boat = Place(104, RegattaRatingItemWidget.StartX, -26), Kit.Plum, out lane.m_sail);
        boat.Add(Kit.Text("", 30, out lane.m_completedLevelsField, FontWeight.ExtraBold, Color.White, UiRect.Box(50, 40, -16, -6)));
        return new("Lane", rect: UiRect.Box(100, Height))
        {
            lane, (lane.m_water = new Shape { Color = RegattaKit.Water, Corners = 36, BorderColor = Kit.Teal, RaycastTarget = false }),
            (lane.m_finishLine = FinishLine()), RegattaKit.Medal(Place(64, 52, 0), out lane.m_medal),
            Kit.Text("", 34, out lane.m_nicknameField, FontWeight.Bold, Kit.Ink, UiRect.Row(46, -6, left: 104), HorizontalAlignment.Left),
            boat, Reward(lane.m_rewardItem = new()),
        };
    }

    static UiRect Place(float size, float x, float y) => UiRect.Box(size, size, x, y, Anchor.Left, Anchor.Center);

    static Node FinishLine() => new("Finish", rect: UiRect.Box(Square, Height, RegattaRatingItemWidget.LineX + 50, anchor: Anchor.Left))
    {
        Enumerable.Range(1, 12).Select(row =>
            Kit.Box(UiRect.Box(Square / 2, Square / 2, (row % 2 - 0.5f) * Square / 2, (row - 6.5f) * Square / 2), Color.White)),
    };

    static Node Reward(RegattaRewardItem item)
    {
        item.m_chest = new Node("Chest", rect: UiRect.Fill())
        {
            new TouchArea(), new Button { Transition = ControlTransition.None },
            ContestKit.Picture("", UiRect.Box(116, 116), out item.m_chestImage),
        }.Lit(28).With(out item.m_button);
        item.m_infoRoot = Kit.Card(UiRect.Box(500, 170, -130, anchor: Anchor.Right), RewardTemplates.Row(UiRect.Box(0, 0), out item.m_rewardWidget));
        item.m_rewardWidget.Node.LocalScale = new(0.75f);
        item.m_wonMark = Kit.Icon("trophy", UiRect.Box(72, 72), Kit.GoldEdge);
        item.m_infoRoot.ActiveSelf = item.m_wonMark.ActiveSelf = false;
        return new("Reward", rect: UiRect.Box(124, 124, -12, anchor: Anchor.Right))
        {
            item, item.m_chest, item.m_wonMark, RewardTemplates.Sparks(out item.m_userWinFX, reach: 0.6f), item.m_infoRoot,
        };
    }
}
