using Zarnock.Game.Analytics;

namespace Zarnock.Game.App;

/// <summary>Reports when each step of the start begins and ends, if the settings want it.</summary>
sealed class LoadingReport(IAnalytics analytics, AppLoaderConfig config)
{
    public void ReportScreen(string progress) => Send("preloader_ui_step", "loading_screen", progress);

    /// <summary>Reports one run of a command.</summary>
    public void Follow(AbstractCommand command, string progress)
    {
        command.Started += OnStarted;
        command.Completed += OnCompleted;

        void OnStarted(AbstractCommand _)
        {
            command.Started -= OnStarted;
            Send("preloader_module_init_start", command.ToString()!, progress);
        }

        void OnCompleted(AbstractCommand _, bool isSuccess)
        {
            command.Completed -= OnCompleted;
            Send("preloader_module_init_complete", command.ToString()!, progress);
        }
    }

    void Send(string name, string step, string progress)
    {
        if (config.SendModuleInitAnalyticsEvents) analytics.CustomEvent(name, new() { ["step_name"] = step, ["loading_progress"] = progress });
    }
}
