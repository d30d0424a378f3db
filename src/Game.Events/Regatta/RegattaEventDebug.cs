using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events.Shared;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Events.Regatta;

public sealed class RegattaEventDebugInitializer(Container container) : BaseModuleDebugController<RegattaEventDebug>(container)
{
    public override string DebugName => "Regatta Event Debug";
}

public sealed class RegattaEventDebug : BaseModuleDebug
{
    const string Group = "Regatta";

    [Inject] readonly RegattaDataModel m_model = null!;
    [Inject] readonly RegattaController m_controller = null!;

    int m_playerIndex = -1;

    [Category(Group), Sort(-1)] public string PlayerName => Selected?.PlayerName ?? "";
    [Category(Group), Sort(1)] public int AddProgress { get; set; } = 1;
    [Category(Group), Sort(3)] public bool UseDebugBots { get => m_model.UseDebugBots; set => m_model.UseDebugBots = value; }
    [Category(Group), Sort(4)] public ETournamentBotDifficulty FirstBotDifficult { get => Bots[0]; set => Bots[0] = value; }
    [Category(Group), Sort(5)] public ETournamentBotDifficulty SecondBotDifficult { get => Bots[1]; set => Bots[1] = value; }
    [Category(Group), Sort(6)] public ETournamentBotDifficulty ThirdBotDifficult { get => Bots[2]; set => Bots[2] = value; }
    [Category(Group), Sort(7)] public ETournamentBotDifficulty FourthBotDifficult { get => Bots[3]; set => Bots[3] = value; }

    List<ETournamentBotDifficulty> Bots => m_model.DebugBots;
    RegattaPlayerData? Selected => m_model.GetParticipants().ElementAtOrDefault(m_playerIndex);

    [Category(Group), Sort(0), DisplayName(">")]
    public void NextName()
    {
        m_playerIndex = (m_playerIndex + 1) % Math.Max(m_model.GetParticipants().Count, 1);
        OnPropertyChanged(nameof(PlayerName));
    }

    [Category(Group), Sort(2)]
    public void AddParticipantProgress()
    {
        if (Selected is RegattaBotData bot) m_controller.AddBotProgress(bot, AddProgress);
        else if (Selected is not null) m_controller.AddUserProgress(AddProgress);
    }
}
