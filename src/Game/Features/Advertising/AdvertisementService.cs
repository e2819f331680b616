namespace Pexil.Game;

/// <summary>The ways through the game on which an ad may fill the picture.</summary>
public enum InterstitialPlacement
{
    Undefined = 0, ExitFromGameToGame = 1, ExitFromPostGameToLettersMap = 2, ExitFromBoxToPexilMap = 3, ExitFromBoxMapToLettersMap = 4,
    ExitFromLetterToLettersMap = 5, EntranceFromLetterToBox = 6, EntranceBoxMapToBox = 7,
}

public enum BannerPlacement { Undefined = 0, All = 1 }

public sealed class AdvertisementService(
    IAdService toolkitAdService, CameraResizeForBannerService resizeForBannerService, IAdShowingData<InterstitialPlacement, BannerPlacement> adData,
    ICommonAdSettings toolkitAdSettings, IAdvertisementEventsService advertisementEventsService)
    : AdvertisementServiceBase<InterstitialPlacement, BannerPlacement>(toolkitAdService, resizeForBannerService, adData, toolkitAdSettings, advertisementEventsService);
