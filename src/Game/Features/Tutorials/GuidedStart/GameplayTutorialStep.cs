/*
 * Names the steps that can be reported. Step counts within one level and is 1 unless given: in
 * Level1 choosing a cell is 1 and choosing a key is 2.
 */
namespace Zarnock.Game.Features.Tutorials;

/// <summary>A step of the guided start, as reports know it.</summary>
public sealed record GameplayTutorialStep(string TutorialName, string Details, int Step = 1)
{
    public static readonly GameplayTutorialStep
        Objective = new("tutor_1_popup_game_objective", "StartGame"),
        ChooseCell = new("tutor_2_choose_cell", "Level1"),
        ChooseKey = new("tutor_2_choose_keyboard_key", "Level1", 2),
        GreenLetter = new("tutor_3_popup_green_letter", "Level2"),
        MistakeCounter = new("tutor_4_popup_mistake_counter", "Level3"),
        Revive = new("tutor_4_popup_revive", "Level3", 2),
        Congratulations = new("tutor_5_popup_congratulations", "HowToPlay");
}
