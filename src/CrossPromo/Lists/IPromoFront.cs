namespace Pexil.CrossPromo;

/// <summary>What the other parts of cross-promotion need of its front, <see cref="CrossManager"/>, which knows them all.</summary>
public interface IPromoFront
{
    /// <summary>Null once the game ends.</summary>
    static IPromoFront? Current => (Context.Project?.Find<IPromoFront>() as Component).Live() as IPromoFront;

    /// <summary>The interface's, or English while there are no apps in that.</summary>
    OrunAppUILang CurrentLanguage { get; }

    /// <summary>From here on icons and banners are downloaded.</summary>
    bool Initialized { get; }

    /// <summary>Seconds after which an icon goes that nobody shows.</summary>
    float UnloadUnusedPromoDelay { get; }

    AppStoreProxy AppStoreProxy { get; }

    /// <summary>Below it stand the icons and banners that are loaded, by their names.</summary>
    Transform Transform { get; }

    /// <summary>True if the gallery has opened.</summary>
    bool ShowCrossPromoGallery(string tag, bool isSingleBanner);

    void CloseGallery();
}
