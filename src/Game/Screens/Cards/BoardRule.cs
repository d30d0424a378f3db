/*
 * Picks the rule cards that fit the current board. Each entry of a fixed table joins a text key, a
 * function that draws the sign and a test on the field, and Of returns the entries whose test
 * passes, in table order. The tests look at cells, words or the level's tags, and run only for a
 * field that has cells. The small helpers at the end keep tests and signs short and place the
 * signs alike.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

/// <summary>A card of the rules about something that lies on the board.</summary>
/// <param name="Sign">Put over the middle one of three cells.</param>
sealed record BoardRule(string Text, Func<Node> Sign, Predicate<BaseFieldController> LiesOn)
{
    /// <summary>
    /// The order here is the order of the cards. Signs are functions, so a node is built only when
    /// a card is drawn, and anew for each call. Tests on LevelData compare with true, so a field
    /// without level data simply fails them.
    /// </summary>
    static readonly BoardRule[] s_all =
    [
        new("lesson.lock", () => Disc("lock", Kit.Plum), static field => HasLock(field, lights: 1)),
        new("lesson.double_lock", () => Disc("lock", Kit.Plum), static field => HasLock(field, lights: 2)),
        new("cards.plate", static () => Kit.Plate(Cell(), Kit.Blue, Kit.BlueEdge, corner: 26, children: [Kit.Text("5", 90, FontWeight.ExtraBold, Color.White, UiRect.Fill())]),
            static field => field.GetWordsControllers().Exists(static word => word.WordBlocker is not null)),
        new("play.crystal_curtain_note", () => Disc("diamond", Kit.Plum, Kit.Gold), static field => HasCurtain(field, EWordCurtainType.Crystal)),
        new("play.numeric_curtain_note", static () => Kit.Box(Cell(), Kit.Plum, 26, Kit.Text("14", 80, FontWeight.ExtraBold, Color.White, UiRect.Fill())),
            static field => HasCurtain(field, EWordCurtainType.Index)),
        new("lesson.bomb", () => Disc("bomb", Kit.Ink), static field => HasCell(field, static cell => cell.BombView is not null)),
        new("lesson.sticker", static () => Kit.Plate(Number(), Color.Hex("F0C766"), Kit.Ink.WithAlpha(0.15f), edgeHeight: 4, corner: 8),
            static field => HasCell(field, static cell => cell.StickerController is not null)),
        new("play.fog_note", static () => Kit.Box(Number(), Color.Hex("C9D8D2"), Corners.Round),
            static field => HasCell(field, static cell => cell.FogWidget is { IsCompleted: false })),
        new("lesson.blot", static () => Kit.Box(Number(), Kit.Blue, new Corners(26, 21, 24, 20)), static field => HasCell(field, static cell => cell.HasDynamicCipherBlocker)),
        new("lesson.hidden_numbers", static () => Kit.Box(Number(), Kit.CardColor, 0), static field => field.LevelData?.HasTag(LevelTags.NoNumbers) == true),
        new("play.cipher_sheet_note", static () => CipherSheetTemplate.Paper(UiRect.Box(250, 90, 0, -84), Kit.Text("5=E", 56, FontWeight.Bold, rect: UiRect.Fill())),
            static field => field.LevelData?.HasTag(LevelTags.Sheets) == true),
        new("cards.color", static () => Kit.Text("E", 100, FontWeight.Bold, Color.Hex("B0304A"), Letter()), static field => field.LevelData?.HasTag(LevelTags.Color) == true),
        new("cards.large_numbers", static () => Kit.Box(Number(), Kit.CardColor, 0, Kit.Text("57", 48, FontWeight.SemiBold, Kit.Teal, UiRect.Fill())),
            static field => field.LevelData?.UseMultibitCiphers() == true),
    ];

    /// <summary>None without a board.</summary>
    public static IReadOnlyList<BoardRule> Of(BaseFieldController? field) => field?.GetCellControllers().Count > 0 ? Array.FindAll(s_all, rule => rule.LiesOn(field)) : [];

    /// <summary>
    /// True as soon as one cell fits; how many there are makes no difference to the cards.
    /// </summary>
    static bool HasCell(BaseFieldController field, Predicate<CellController> isWanted) => field.GetCellControllers().Exists(isWanted);

    /// <summary>
    /// The count must match exactly: a lock with 2 left brings the double lock card and not the
    /// single one, and a cell without a blocker gives null, which equals neither.
    /// </summary>
    static bool HasLock(BaseFieldController field, int lights) => HasCell(field, cell => cell.CellLockerController.Blocker?.LockCount == lights);

    /// <summary>
    /// A curtain that is already unlocked no longer counts, so its card goes once the last one of
    /// that type is open.
    /// </summary>
    static bool HasCurtain(BaseFieldController field, EWordCurtainType type) =>
        field.GetWordsControllers().Exists(word => word.CurtainWidget is { IsUnlocked: false } curtain && curtain.Type == type);

    /// <summary>
    /// The whole cell, 250 high. Letter and Number share it without touching: measured from the
    /// middle, Letter spans -30 to 110 and Number -116 to -52, both within -125 to 125.
    /// </summary>
    static UiRect Cell() => UiRect.Box(132, 250);

    static UiRect Letter() => UiRect.Box(132, 140, 0, 40);

    static UiRect Number() => UiRect.Box(112, 64, 0, -84);

    /// <summary>
    /// Uses the same offset of 40 as Letter, so the disc covers the letter's place and leaves the
    /// number's free. Without a sign colour the icon is white.
    /// </summary>
    static Node Disc(string icon, Color color, Color? sign = null) =>
        Kit.Box(UiRect.Box(132, 132, 0, 40), color, Corners.Round, Kit.Icon(icon, UiRect.Box(76, 76), sign ?? Color.White));
}
