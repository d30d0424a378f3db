using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.DebugTools;

// What is tried on every board before it is solved.

/// <summary>Where the run asks for a kind of mask and the level has one of that kind, it must be the one that is played.</summary>
public sealed class CheckSegmentationCodeTypeAutoTest : BaseAutoTest
{
    BaseLevelModeTestData m_data = new();

    public CheckSegmentationCodeTypeAutoTest Expecting(BaseLevelModeTestData data)
    {
        m_data = data;
        return this;
    }

    public override Task<bool> RunTest(CancellationToken token) => Task.FromResult(
        !m_data.IsOverrideCodeType
        || LevelDataProvider.CurrentData?.GetCurrentLevelVariant() is not { } level
        || level.CurrentCodeType == m_data.OverrideCodeType
        || !level.GetSegmentationCodeTypes().Contains(m_data.OverrideCodeType)
        || Report(false, $"The level is played as {level.CurrentCodeType}, not as {m_data.OverrideCodeType}."));
}

/// <summary>Takes the announcer away, and clicks through whatever else the level presents of itself.</summary>
public sealed class HideAnnouncerAutoTest : BaseAutoTest
{
    const int MostRounds = 20;

    public override async Task<bool> RunTest(CancellationToken token)
    {
        UIManager.HidePanel<AnnouncerPopupPanel>(hideInstant: true);
        for (var round = 0; round < MostRounds; round++)
        {
            await Wait.Seconds(1, token);
            if (Scene.FindAll<AbstractUiPanel>().Find(static panel => panel is ILevelPresentation) is not { } presentation) break;
            presentation.m_defaultButton?.Click();
        }
        return true;
    }
}

/// <summary>A lesson wants a person.</summary>
public sealed class CheckTutorialAutoTest(TutorialProgressProvider tutorialProgressProvider) : BaseAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        await Wait.Seconds(0.5, token);
        if (!tutorialProgressProvider.TutorialIsProgress.Value) return true;
        SendLog("Any tutorial active. Stop auto test.");
        return false;
    }
}

/// <summary>Has the board laid out in another size, and back.</summary>
public sealed class ChangeFieldSizeAutoTest(FieldSizeController fieldSizeController, FieldParametersProvider fieldParametersProvider) : BaseAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        var size = fieldSizeController.GetCurrentSizeId();
        var others = fieldParametersProvider.GetSymbolsConfig().FindAll(config => config.Id != size);
        if (others.Count == 0) return Report(true, "Config has only one size.");

        await Wait.Seconds(0.5, token);
        fieldSizeController.SelectFieldSize(others[Random.Shared.Next(others.Count)].Id);
        // Whoever stops the run now gets the size back all the same.
        await Wait.Seconds(1.5);
        fieldSizeController.SelectFieldSize(size);
        await Wait.Seconds(1, token);
        return Report(true, "Change field size.");
    }
}

/// <summary>Taps a few cells.</summary>
public sealed class SelectorAutoTest : BaseAutoTest
{
    const int TapsCount = 4;

    public override async Task<bool> RunTest(CancellationToken token)
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field)
        {
            SendLog("Cant find game panel elements");
            return false;
        }
        var cells = field.GetCellControllers().FindAll(static cell => cell.IsSelectable());
        if (cells.Count == 0) SendLog("There are no cells to click on!");
        for (var i = 0; i < TapsCount && cells.Count > 0; i++)
        {
            var cell = cells[Random.Shared.Next(cells.Count)];
            cell.EmulationClick();
            await Wait.Seconds(0.1, token);
            if (field.PrimarySelectedCell != cell) SendLog("Cant select cell");
        }
        return true;
    }
}
