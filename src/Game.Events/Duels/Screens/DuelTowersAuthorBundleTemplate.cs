/*
 * Builds the node tree of one tower and hands the widget the nodes it will change later. The
 * pieces of the wall come from Part, which also enters them in the widget's list with the colour
 * they are to take from the tower's visual data. Nothing here knows the tower's state: these
 * pieces start in a neutral colour, and the widget paints them and adds the floors when it is
 * initialized.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

sealed class DuelTowersAuthorBundleTemplate : Template<DuelTowersAuthorBundleWidget>
{
    const float Width = 720;

    /// <summary>Stones that stand out of the wall, from its middle.</summary>
    static readonly Vector2[] s_stones = [new(-280, 170), new(-235, 116), new(272, 60), new(228, 6), new(-272, -50), new(266, 222), new(-250, -356), new(150, -366)];

    protected override Node Build(DuelTowersAuthorBundleWidget tower)
    {
        // An index in this array is later cast to the state, so the number and order of the
        // portraits must fit the states.
        tower.m_authorIconWidgets = [new(), new(), new()];
        tower.m_decorations = [Star(-196, 150, 64), Star(-168, 232, 40), Star(196, 150, 64), Star(168, 232, 40)];
        tower.m_levelsContainer = new("Floors", rect: UiRect.Box(640, 170, 0, -232)) { new RowLayout { Alignment = Anchor.Center, Spacing = 26 } };
        // The battlements lie 174 apart and are 104 wide, so the gaps are 70. The outer ones reach
        // 348 + 52 = 400 from the middle, 40 past the half width of 360, which matches the -40 on
        // either side of the ledge.
        return new("Tower", rect: UiRect.Box(Width, DuelTowersAuthorBundleWidget.Height, anchor: Anchor.Bottom))
        {
            tower,
            Part(UiRect.Box(130, 10, Width / 2 + 50, -190, Anchor.Top), 5, static colors => colors.FlagOutlineColor),
            Part(UiRect.Box(72, 150, Width / 2 + 62, -200, Anchor.Top), new(0, 0, 36, 36), static colors => colors.FlagBackgroundColor),
            Part(UiRect.Fill(), 0, static colors => colors.BackgroundColor),
            s_stones.Select(at => Part(UiRect.Box(92, 40, at.X, at.Y), 12, static colors => colors.TileColor)),
            Part(UiRect.Row(56, -56, left: -40, right: -40), new(0, 0, 22, 22), static colors => colors.LevelsShadowColor),
            Enumerable.Range(-2, 5).Select(i => Part(UiRect.Box(104, 60, i * 174, 0, Anchor.Top), new(14, 14, 0, 0), static colors => colors.LevelsShadowColor)),
            Part(UiRect.Box(640, 170, 0, -242), 40, static colors => colors.LevelsShadowColor),
            Part(UiRect.Box(640, 170, 0, -232), 40, static colors => colors.LevelsBackgroundColor),
            tower.m_levelsContainer,
            Part(UiRect.Box(572, 92, 0, -84), Corners.Round, static colors => colors.TitleOutlineColor),
            Part(UiRect.Box(560, 80, 0, -84), Corners.Round, static colors => colors.TitleBackgroundColor),
            Kit.Text("", 42, out tower.m_authorNameText, FontWeight.Bold, rect: UiRect.Box(510, 80, 0, -84)).OneLine(),
            tower.m_authorIconWidgets.Select(portrait => portrait.BuildOnStand(UiRect.Box(250, 250, 0, 152))),
            tower.m_decorations,
            RewardTemplates.Sparks(out tower.m_completedParticles),
            (tower.m_lockedWidget = new()).Build(UiRect.Box(60, 60, 112, 226), "duel.tower_locked"),
        };

        Node Part(UiRect rect, Corners corners, Func<DuelTowersAuthorBundleVisualData, Color> colorIn)
        {
            var box = Kit.Box(rect, Kit.Track, corners);
            // A function is kept rather than a colour, so the same piece can be painted again for
            // another state.
            tower.m_parts.Add((box.GetComponent<Shape>()!, colorIn));
            return box;
        }
    }

    static Node Star(float x, float y, float size) => Kit.Icon("star-full", UiRect.Box(size, size, x, y), Kit.Gold);
}
