using Zarnock.Engine;

namespace Zarnock.Game.Services;

public enum ConsentStatus
{
    Unanswered = 0,
    Given = 1,
    Refused = 2,
}

/// <summary>The service that asks players for their consent, and remembers the answer. Every call may fail.</summary>
public interface IConsentService
{
    /// <summary>Forgets the answer.</summary>
    void Reset();

    /// <summary>Shows its form, unless it has an answer.</summary>
    /// <param name="testDevices">These are asked as if they were in Europe.</param>
    Task<ConsentStatus> ShowFormIfRequired(IReadOnlyList<string> testDevices, CancellationToken token);
}

sealed class CMPManager(IConsentService service, GdprController gdprController, GdprConfig config)
{
    /// <summary>True when the player agrees. When there is no answer, nothing changes.</summary>
    public async Task<bool> ShowRequest(CancellationToken token)
    {
        var status = await Ask(token);
        Log.Info($"ConsentStatus {status}");
        if (status == ConsentStatus.Refused) gdprController.Decline();
        if (status != ConsentStatus.Given) return false;
        Log.Info("Consent completed");
        gdprController.AcceptPrivacyPolicy(true, true, googleGdpr: true);
        return true;
    }

    async Task<ConsentStatus> Ask(CancellationToken token)
    {
        try
        {
            if (config.GoogleGdprDebug) service.Reset();
            return await service.ShowFormIfRequired(config.GoogleGdprDebug ? config.TestDevicesHashId : [], token);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Warning($"Can't show CMP form, error: {e.Message}");
            return ConsentStatus.Unanswered;
        }
    }
}
