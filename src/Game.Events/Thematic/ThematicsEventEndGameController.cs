/*
 * Handles the end of a picture book game through the shared book controller, with the thematic win
 * panel as its panel.
 */
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventEndGameController(UIManager uiManager, ThematicsEventController books, EventsStorageModel events, User user)
    : BaseBookEndGameController<ThematicsEventWinPanel>(uiManager, books, events, user);
