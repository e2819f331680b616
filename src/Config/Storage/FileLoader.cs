namespace Pexil.Config;

/// <summary>
/// The one way to remote files. Each call returns at once; its callback comes once, in a later frame, with the file or with what
/// went wrong. Nobody may wait for it: the game plays on with what it has.
/// </summary>
public static class FileLoader
{
    /// <summary>The version of every pack, four words of 1: other content comes under another name.</summary>
    public static readonly UInt128 PackHash = new(0x00000001_00000001, 0x00000001_00000001);

    public static StorageService GetStorageService(LoadSet loadSet) => loadSet switch
    {
        LoadSet.SHELL => Client.StorageServiceForShell,
        LoadSet.AUDIO_LOADER => Client.StorageServiceForAudioLoader,
        LoadSet.CROSS_PROMO => Client.StorageServiceForCrossPromo,
        _ => Client.StorageService,
    };

    public static void GetTextBlob(LoadSet loadSet, Action<RestResponse>? callback, string resourcePath) =>
        GetStorageService(loadSet).GetTextBlob(callback, resourcePath);

    public static void GetJsonBlob<T>(LoadSet loadSet, Action<IRestResponse<T>>? callback, string resourcePath) where T : class =>
        GetStorageService(loadSet).GetJsonBlob(callback, resourcePath);

    public static void GetJsonArrayBlob<T>(LoadSet loadSet, Action<IRestResponse<T[]>>? callback, string resourcePath) =>
        GetStorageService(loadSet).GetJsonArrayBlob(callback, resourcePath);

    public static void GetXmlBlob<T>(LoadSet loadSet, Action<IRestResponse<T>>? callback, string resourcePath) where T : class =>
        GetStorageService(loadSet).GetXmlBlob(callback, resourcePath);

    public static void GetImageBlob(LoadSet loadSet, Action<IRestResponse<Texture2D>>? callback, string resourcePath) =>
        GetStorageService(loadSet).GetImageBlob(callback, resourcePath);

    public static void GetAudioBlob(LoadSet loadSet, Action<IRestResponse<AudioClip>>? callback, string resourcePath) =>
        GetStorageService(loadSet).GetAudioBlob(callback, resourcePath);

    public static void GetBlob(LoadSet loadSet, Action<IRestResponse<byte[]>>? callback, string resourcePath) =>
        GetStorageService(loadSet).GetBlob(callback, resourcePath);

    /// <summary>The pack comes from the cache if it holds this version; without a version it is downloaded each time.</summary>
    public static void GetAssetPack(LoadSet loadSet, Action<IRestResponse<Pack>>? callback, string resourcePath, UInt128? hash = null, uint crc = 0) =>
        GetStorageService(loadSet).GetAssetPack(callback, resourcePath, hash, crc);

    /// <summary>A request for a pack, not sent yet.</summary>
    public static PackRequest GetAssetPackRequest(LoadSet loadSet, string resourcePath, UInt128? hash, uint crc) =>
        GetStorageService(loadSet).GetAssetPackRequest(resourcePath, hash, crc);
}
