namespace Pexil.Config;

public interface IApplicationInstallInfo
{
    bool IsInstalled(string? applicationId);
}

public sealed class ApplicationInstallInfo : IApplicationInstallInfo
{
    public bool IsInstalled(string? applicationId) => !string.IsNullOrEmpty(applicationId) && SystemUtilitiesProxy.AppIsInstalled(UriUtilities.GetAppLocalUri(applicationId));
}

/// <summary>Answers as it was told.</summary>
public sealed class SimulatedApplicationInfo(bool allApplicationsInstalled = false, IReadOnlySet<string>? installedApplications = null) : IApplicationInstallInfo
{
    public bool IsInstalled(string? applicationId) => allApplicationsInstalled || applicationId is not null && installedApplications?.Contains(applicationId) == true;
}
