using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Screens;
using Zarnock.Game.Tests.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;

namespace Zarnock.Game.Tests.Board;

/// <summary>What is shown of a mechanic before its level begins.</summary>
public sealed class PreviewTests(LevelHost host) : IClassFixture<LevelHost>, IDisposable
{
    const string Foggy = "<fog p=100>sea</fog> gull";

    public void Dispose()
    {
        host.Leave();
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void A_mechanic_is_presented_once_or_once_a_level()
    {
        var settings = host.Container.Resolve<CellFogRemoteConfig>().RemoteData;
        host.Begin("gull");
        Assert.Null(Present(ELevelPreviewTrigger.StartLevel));
        host.Begin(Foggy);
        Assert.Null(Present(ELevelPreviewTrigger.ChangeFieldSize));
        Close(Present(ELevelPreviewTrigger.StartLevel));
        Assert.Null(Present(ELevelPreviewTrigger.StartLevel));

        settings.ShowPreviewEveryLevel = true;
        Assert.Null(Present(ELevelPreviewTrigger.EnterLevel));
        host.Container.Resolve<SignalBus>().TryFire(new LevelEndSignal(LevelEnd.Restarted, host.Field.LevelId, FormDebug: false));
        Close(Present(ELevelPreviewTrigger.StartLevel));
        settings.ShowPreviewEveryLevel = false;
    }

    [Fact]
    public void A_level_can_allow_mistakes_of_its_own()
    {
        host.Begin("<live n=5>gull</live> at sea");
        var counter = host.Screen.Node.FindBelow<FieldCounterController>()!;
        Assert.Equal(5, counter.MaxCount);
        var elements = host.Container.Resolve<IGamePanelActivationElementsContainer>();
        GamePanelActivationData data = new(ELevelPreviewTrigger.StartLevel, host.Field.LevelData!, host.Field, counter);
        var shown = elements.ShowElements(data);
        host.Wait(1);
        Assert.Contains("5", host.Container.Resolve<UIManager>().TryGetPanel<MasterMindPreviewPanel>()!.m_explanation.CleanText.ToString());
        host.Wait(2);
        Assert.False(shown.IsCompleted);
        host.Wait(1);
        Assert.True(shown.IsCompleted);
        shown = elements.ShowElements(data);
        host.Wait(0.1);
        Assert.True(shown.IsCompleted);
        host.Begin("<live n=many>gull</live> at sea");
        Assert.Equal(3, counter.MaxCount);
    }

    [Fact]
    public void A_level_keeps_its_tags_when_the_menu_has_looked_at_it_before_its_mask_is_chosen()
    {
        var (level, provider) = (LevelScreen.Level("<live n=2></live>gull", ""), host.Container.Resolve<MasterMindProvider>());
        var variant = level.GetCurrentLevelVariant()!;
        Assert.True(provider.TryGetMasterMindMechanic(variant, out _));
        variant.SetSegmentationCode(LevelSegmentationCodeType.Normal);
        host.Open(level);
        Assert.Equal(2, host.Screen.Counter.MaxCount);
    }

    MechanicPreviewPanel? Present(ELevelPreviewTrigger trigger)
    {
        var shown = host.Container.Resolve<IGamePanelActivationElementsContainer>().ShowElements(new(trigger, host.Field.LevelData!, host.Field, null!));
        host.Wait(0.5);
        var panel = host.Container.Resolve<UIManager>().TryGetPanel<MechanicPreviewPanel>();
        Assert.Equal(panel is null or { State: PanelState.Hide }, shown.IsCompleted);
        return shown.IsCompleted ? null : panel;
    }

    void Close(MechanicPreviewPanel? panel)
    {
        Assert.NotNull(panel);
        panel.m_defaultButton!.Click();
        host.Wait(1);
    }
}
