/*
 * Holds the counted boosters of older saves and turns them into hints. Each kind has a small
 * storage class and a model that passes its EBoosterType to BaseBoosterStorageModel, which does
 * the counting, saving and notifying. BoosterStorageContainer picks these models out of all data
 * models, and BoosterMigrationProcess uses it to add up their amounts, credit the hints and set
 * the amounts to zero.
 */
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Save;

namespace Zarnock.Game.Rewards;

/// <summary>The boosters of older versions, which were counted like hints. Saves and rewards hold the numbers.</summary>
public enum EBoosterType
{
    SelectLetterBooster = 0,
    OpenRandomLetterBooster = 1,
    ArrangeKnownCharactersBooster = 2,
    SelectWordHintBooster = 100,
    CheckKeyboardLetterBooster = 101,
}

public abstract class BaseBoosterStorage
{
    public int BoosterAmount { get; set; }
    /// <summary>
    /// Stays true until the first SetBoosterCount, which clears it whatever the value.
    /// </summary>
    public bool IsLocked { get; set; } = true;
}

public sealed class SelectCharacterStorage : BaseBoosterStorage;

public sealed class OpenRandomCharacterStorage : BaseBoosterStorage;

public sealed class SelectWordStorage : BaseBoosterStorage;

public interface IBoosterStorageModel
{
    EBoosterType BoosterType { get; }
    BaseBoosterStorage BoosterStorage { get; }
    ReactiveCommand OnBoosterCountChanged { get; }

    void SetBoosterCount(int value, bool fireEvent);
    void AddBoosterCount(int value, bool fireEvent);
}

public abstract class BaseBoosterStorageModel<T>(EBoosterType boosterType) : DataModel<T>, IBoosterStorageModel, IAutoBindDataModel, IAutoLoadDataModel
    where T : BaseBoosterStorage, new()
{
    public EBoosterType BoosterType => boosterType;
    public BaseBoosterStorage BoosterStorage => Data;
    public ReactiveCommand OnBoosterCountChanged { get; } = new();

    /// <summary>
    /// Amount and lock change together, so even a count of 0 unlocks. The event comes last, so its
    /// listeners read the new amount.
    /// </summary>
    public void SetBoosterCount(int value, bool fireEvent)
    {
        (Data.BoosterAmount, Data.IsLocked) = (value, false);
        Save();
        if (fireEvent) OnBoosterCountChanged.Execute(default);
    }

    /// <summary>
    /// A negative stored amount counts as 0: with -1 stored, adding 3 gives 3, not 2.
    /// </summary>
    public void AddBoosterCount(int value, bool fireEvent) => SetBoosterCount(Math.Max(Data.BoosterAmount, 0) + value, fireEvent);
}

[StoredAs("Project.Gameplay.Boosters.SelectLetter.Storage.SelectCharacterStorageModel")]
public sealed class SelectCharacterStorageModel() : BaseBoosterStorageModel<SelectCharacterStorage>(EBoosterType.SelectLetterBooster);

[StoredAs("Project.SourceCode.Gameplay.Boosters.OpenRandomLetter.Storage.OpenRandomCharacterStorageModel")]
public sealed class OpenRandomCharacterStorageModel() : BaseBoosterStorageModel<OpenRandomCharacterStorage>(EBoosterType.OpenRandomLetterBooster);

[StoredAs("Project.Gameplay.Boosters.SelectWord.Storage.SelectWordStorageModel")]
public sealed class SelectWordStorageModel() : BaseBoosterStorageModel<SelectWordStorage>(EBoosterType.SelectWordHintBooster);

public sealed class BoosterStorageContainer(List<DataModel> models)
{
    /// <summary>
    /// Filters the injected models by interface, so a new kind of booster storage is included
    /// without a change here. The list is built anew on each call.
    /// </summary>
    public IReadOnlyList<IBoosterStorageModel> GetAllBoosterStorages() => [.. models.OfType<IBoosterStorageModel>()];

    /// <summary>
    /// Null when no model carries the type.
    /// </summary>
    public IBoosterStorageModel? GetBoosterStorage(EBoosterType type) => GetAllBoosterStorages().FirstOrDefault(model => model.BoosterType == type);
}

/// <summary>Turns the boosters that a player still has from an older version into hints.</summary>
public sealed class BoosterMigrationProcess(HintStorageModel hintStorageModel, BoosterStorageContainer boosterStorageContainer) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        var models = boosterStorageContainer.GetAllBoosterStorages();
        var count = models.Sum(model => model.BoosterStorage.BoosterAmount);
        // Once the amounts are zeroed, the sum is 0 on later loads and the method ends here, so
        // the same boosters are not turned into hints twice.
        if (count <= 0) return;
        // Amounts of 2, 0 and 3 with a hint count of -1 give 0 + 5 = 5 hints.
        hintStorageModel.Data.HintCount = Math.Max(hintStorageModel.Data.HintCount, 0) + count;
        hintStorageModel.Save();
        // Zeroes the kinds that were already empty too, which also unlocks them and fires their
        // event.
        foreach (var model in models) model.SetBoosterCount(0, fireEvent: true);
    }
}
