using Zarnock.Engine;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Events.Fireworks;

public interface IFireworksBoosterController
{
    bool CanStartFireworks(BaseLevelData levelData);

    /// <summary>Ends when the last rocket has opened its cell.</summary>
    Task ActivateBooster(BaseLevelData levelData, BaseFieldController fieldController);
}

/// <summary>Chooses the cells that the rockets open: once in a level, and never a letter that stands there only once.</summary>
public sealed class FireworksBoosterController(IFireworksModule module, FireworksDataModel model, FireworksProvider provider, SaveLevelsController saves, UIManager uiManager)
    : IFireworksBoosterController
{
    public bool CanStartFireworks(BaseLevelData levelData) => module.IsBoosterActive.CurrentValue && !provider.IsExpired
        && provider.IsLevelModeAvailable() && !model.Data.ActivatedLevels.Contains(levelData.GetLevelId());

    public async Task ActivateBooster(BaseLevelData levelData, BaseFieldController fieldController)
    {
        if (!CanStartFireworks(levelData)) return;

        var (text, count) = (levelData.GetCurrentLevelVariant()?.CurrentTextOriginal ?? "", provider.GetRevealCharactersCount());
        var targets = RankLetters(text, count, provider.GetPercentile())
            .Select(letter => fieldController.GetCellControllers().Find(cell => IsValidTarget(cell, letter))).OfType<CellController>().Take(count).ToList();
        if (targets is []) return;

        // Who sees them fly needs no word any more that they are ready.
        model.Data.LastShownProgress = model.Data.CurrentProgress;
        model.Save();
        saves.Promise(levelData.GetLevelId(), targets);
        await uiManager.ShowUntilGone<FireworksBoosterPanel>(new FireworksBoosterPanelData(targets, fieldController));
        model.SetLevelActivated(levelData.GetLevelId(), true);
    }

    /// <summary>
    /// The letters in the order in which they are tried: from a place in their ranking to the rarer ones, and on meeting one that stands
    /// only once, from that place to the more frequent ones. Among more equals than are needed, the lot decides.
    /// </summary>
    /// <param name="percentile">1 begins with the most frequent, 0 with the rarest.</param>
    internal static IEnumerable<char> RankLetters(string text, int needed, float percentile)
    {
        var letters = PellorTextUtils.GetDictionaryCountCharacters(text);
        var counts = letters.Select(letter => letter.Value).ToList();
        var rarest = Math.Max(counts.Count - 1, 0);
        var start = (int)MathF.Round(rarest - Math.Clamp(percentile, 0, 1) * rarest);
        var back = counts.Contains(1) ? counts.Take(start).Reverse() : [];
        foreach (var count in counts.Skip(start).Concat(back).Where(count => count > 1).Distinct())
        {
            var equals = letters.Where(letter => letter.Value == count).Select(letter => letter.Key).ToList();
            if (equals.Count > needed) RandomSource.Shared.Shuffle(equals);
            foreach (var letter in equals) yield return letter;
        }
    }

    static bool IsValidTarget(CellController cell, char letter) =>
        cell.Data.SymbolData.ResultValue == $"{letter}" && !cell.IsCompleted() && !cell.HasLockerOnCell() && !cell.HasLockerNearby()
        && cell.BombView?.BombData.BombState is null or BombState.Hidden;
}

/// <summary>The rockets fly as a level starts. Who left it, or closed the game, before the first of them arrived has them at the next visit.</summary>
public sealed class FireworksBoosterActivationElement(
    IGamePanelActivationElementsContainer container, IFireworksBoosterController booster, SaveLevelsController saves) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 50;

    public override bool CanShow(GamePanelActivationData data) =>
        (data.ShowTrigger == ELevelPreviewTrigger.StartLevel || data.ShowTrigger == ELevelPreviewTrigger.EnterLevel && IsUntouched(data.LevelData))
        && booster.CanStartFireworks(data.LevelData);

    public override Task ShowElement(GamePanelActivationData data) => booster.ActivateBooster(data.LevelData, data.FieldController);

    bool IsUntouched(BaseLevelData level) => saves.GetSaveLevelData(level.GetLevelId()) is not { MovesCount: > 0 };
}
