/*
 * Gives the shared picture popup a title of its own.
 */
namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesInfoPanel : PictureCluesPopupPanel;

sealed class PictureCluesInfoPanelTemplate() : PictureCluesPopupTemplate<PictureCluesInfoPanel>("pictures.question");
