/*
 * Loads the marked data models side by side, skipping those already loaded, and succeeds only if
 * each of them does.
 */
using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>Loads what the features keep, before any of them begins.</summary>
sealed class AutoLoadingDataModelsWaiter(List<DataModel> models) : AbstractWaiter
{
    public override int Order => -101;
    public override bool IsEssential => true;

    public override async Task<bool> Execute(CancellationToken token)
    {
        var results = await Task.WhenAll(models.Where(model => model is IAutoLoadDataModel && !model.Loaded.Value).Select(LoadAsync));
        // With nothing to load the result is true.
        return results.All(isLoaded => isLoaded);
    }

    /// <summary>
    /// Turns an exception into false, so one broken model neither hides the results of the others
    /// nor goes unlogged.
    /// </summary>
    static async Task<bool> LoadAsync(DataModel model)
    {
        try
        {
            if (await model.LoadAsync()) return true;
            Log.Error($"{model.GetType().Name} can't be loaded.");
        }
        catch (Exception e)
        {
            Log.Exception(e, model);
        }
        return false;
    }
}
