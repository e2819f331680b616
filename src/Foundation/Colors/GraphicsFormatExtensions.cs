namespace Pexil.Foundation;

/// <summary>Questions to a format, which the engine's table of formats answers.</summary>
public static class GraphicsFormatExtensions
{
    public static bool IsSRGBFormat(this GraphicsFormat format) => format != format.GetLinearFormat();
    public static bool IsCompressedFormat(this GraphicsFormat format) => Layout(format) > PixelLayout.Packed;
    public static bool IsPackedFormat(this GraphicsFormat format) => Layout(format) == PixelLayout.Packed;
    public static bool Is16BitPackedFormat(this GraphicsFormat format) => format.IsPackedFormat() && format.GetBlockSize() == 2;
    public static bool IsAlphaOnlyFormat(this GraphicsFormat format) => Channels(format) == "A";
    public static bool HasAlphaChannel(this GraphicsFormat format) => Channels(format).Contains('A');
    public static bool IsDepthFormat(this GraphicsFormat format) => Channels(format).Contains('D');
    public static bool IsStencilFormat(this GraphicsFormat format) => Channels(format).Contains('S');
    public static bool IsSwizzleFormat(this GraphicsFormat format) => Channels(format) is "ARGB" or "BGRA";

    /// <summary>A single bit of alpha: a pixel is there or it is not.</summary>
    public static bool IsAlphaTestFormat(this GraphicsFormat format) => format == GraphicsFormat.R5G5B5A1_UNormPack16;

    public static bool IsXRFormat(this GraphicsFormat format) => Numbers(format) == PixelNumbers.ExtendedRange;

    public static bool IsIEEE754Format(this GraphicsFormat format) => Numbers(format) is PixelNumbers.Half or PixelNumbers.Float;
    public static bool IsFloatFormat(this GraphicsFormat format) => Numbers(format) == PixelNumbers.Float;
    public static bool IsHalfFormat(this GraphicsFormat format) => Numbers(format) == PixelNumbers.Half;
    public static bool IsUnsignedFormat(this GraphicsFormat format) => Numbers(format) is PixelNumbers.UNorm or PixelNumbers.UInt;
    public static bool IsSignedFormat(this GraphicsFormat format) => Numbers(format) is PixelNumbers.SNorm or PixelNumbers.SInt || format.IsIEEE754Format();
    public static bool IsNormFormat(this GraphicsFormat format) => format.IsUNormFormat() || format.IsSNormFormat();
    public static bool IsUNormFormat(this GraphicsFormat format) => Numbers(format) == PixelNumbers.UNorm;
    public static bool IsSNormFormat(this GraphicsFormat format) => Numbers(format) == PixelNumbers.SNorm;
    public static bool IsIntegerFormat(this GraphicsFormat format) => format.IsUIntFormat() || format.IsSIntFormat();
    public static bool IsUIntFormat(this GraphicsFormat format) => Numbers(format) == PixelNumbers.UInt;
    public static bool IsSIntFormat(this GraphicsFormat format) => Numbers(format) == PixelNumbers.SInt;

    public static bool IsDXTCFormat(this GraphicsFormat format) => Layout(format) == PixelLayout.DXTC;
    public static bool IsRGTCFormat(this GraphicsFormat format) => Layout(format) == PixelLayout.RGTC;
    public static bool IsBPTCFormat(this GraphicsFormat format) => Layout(format) == PixelLayout.BPTC;
    public static bool IsBCFormat(this GraphicsFormat format) => Layout(format) is PixelLayout.DXTC or PixelLayout.RGTC or PixelLayout.BPTC;
    public static bool IsPVRTCFormat(this GraphicsFormat format) => Layout(format) == PixelLayout.PVRTC;
    public static bool IsETCFormat(this GraphicsFormat format) => Layout(format) == PixelLayout.ETC;
    public static bool IsEACFormat(this GraphicsFormat format) => Layout(format) == PixelLayout.EAC;
    public static bool IsASTCFormat(this GraphicsFormat format) => Layout(format) == PixelLayout.ASTC;
    public static bool IsCrunchFormat(this TextureFormat format) => format == TextureFormat.DXT5Crunched;

    public static int GetColorComponentCount(this GraphicsFormat format) => Channels(format).Count("RGB".Contains);
    public static int GetAlphaComponentCount(this GraphicsFormat format) => Channels(format).Count(c => c == 'A');
    public static int GetComponentCount(this GraphicsFormat format) => Channels(format).Length;

    /// <summary>In bytes.</summary>
    public static int GetBlockSize(this GraphicsFormat format) => FormatInfo.Of(format).BlockSize;

    public static int GetBlockWidth(this GraphicsFormat format) => FormatInfo.Of(format).BlockSide;
    public static int GetBlockHeight(this GraphicsFormat format) => FormatInfo.Of(format).BlockSide;

    /// <summary>The nearest format that has alpha too, or the same if there is none.</summary>
    public static GraphicsFormat ConvertToAlphaFormat(this GraphicsFormat format)
    {
        var info = FormatInfo.Of(format);
        if (info.Channels != "RGB") return format;
        return FormatInfo.All.FirstOrDefault(f => f.Channels == "RGBA" && (f.Numbers, f.Layout) == (info.Numbers, info.Layout))?.In(format.IsSRGBFormat()) ?? format;
    }

    public static GraphicsFormat GetSRGBFormat(this GraphicsFormat format) => FormatInfo.Of(format).In(sRGB: true);
    public static GraphicsFormat GetLinearFormat(this GraphicsFormat format) => FormatInfo.Of(format).In(sRGB: false);

    public static string GetFormatString(this GraphicsFormat format) => format.ToString();
    public static Swizzle GetSwizzleR(this GraphicsFormat format) => Source(format, 'R');
    public static Swizzle GetSwizzleG(this GraphicsFormat format) => Source(format, 'G');
    public static Swizzle GetSwizzleB(this GraphicsFormat format) => Source(format, 'B');
    public static Swizzle GetSwizzleA(this GraphicsFormat format) => Source(format, 'A');

    /// <summary>The bytes of one level of a texture.</summary>
    public static int ComputeMipmapSize(this GraphicsFormat format, int width, int height, int depth = 1)
    {
        return Blocks(width, format.GetBlockWidth()) * Blocks(height, format.GetBlockHeight()) * depth * format.GetBlockSize();

        int Blocks(int pixels, int side) => Math.Max((pixels + side - 1) / side, MinBlocks(format));
    }

    // What a format asks of a texture ---------------------------------------------------------------------------------

    public static bool IsPowerOfTwo(this GraphicsFormat format, bool hasMipmaps) => hasMipmaps ? format.IsCompressedFormat() : format.IsPVRTCFormat();
    public static bool IsSquare(this GraphicsFormat format) => format.IsPVRTCFormat();
    public static int GetMinWidth(this GraphicsFormat format) => format.GetBlockWidth() * MinBlocks(format);
    public static int GetMinHeight(this GraphicsFormat format) => format.GetBlockHeight() * MinBlocks(format);
    public static int GetMinSize(this GraphicsFormat format) => format.GetBlockSize() * MinBlocks(format);

    // From one vocabulary to another. What has no name there becomes the first or an empty one -------------------------

    public static GraphicsFormat ToGraphicsFormat(this TextureFormat textureFormat, bool sRGB)
    {
        if (textureFormat.IsCrunchFormat()) textureFormat = TextureFormat.DXT5;
        return FormatInfo.All.FirstOrDefault(f => f.Texture == textureFormat)?.In(sRGB) ?? GraphicsFormat.None;
    }

    public static GraphicsFormat ToGraphicsFormat(this RenderTextureFormat renderTextureFormat, bool sRGB) =>
        FormatInfo.All.First(f => f.Target == renderTextureFormat).In(sRGB);

    public static GraphicsFormat ToGraphicsFormat(this RenderTextureFormat renderTextureFormat, RenderTextureReadWrite readWrite) =>
        renderTextureFormat.ToGraphicsFormat(readWrite == RenderTextureReadWrite.SRGB);

    public static TextureFormat ToTextureFormat(this GraphicsFormat format) => FormatInfo.Of(format).Texture ?? default;
    public static RenderTextureFormat ToRenderTextureFormat(this GraphicsFormat format) => FormatInfo.Of(format).Target ?? default;

    public static TextureFormat ToTextureFormat(this RenderTextureFormat renderTextureFormat) => renderTextureFormat.ToGraphicsFormat(false).ToTextureFormat();
    public static RenderTextureFormat ToRenderTextureFormat(this TextureFormat textureFormat) => textureFormat.ToGraphicsFormat(false).ToRenderTextureFormat();

    private static string Channels(GraphicsFormat format) => FormatInfo.Of(format).Channels;
    private static PixelNumbers Numbers(GraphicsFormat format) => FormatInfo.Of(format).Numbers;
    private static PixelLayout Layout(GraphicsFormat format) => FormatInfo.Of(format).Layout;

    /// <summary>On each side of a texture.</summary>
    private static int MinBlocks(GraphicsFormat format) => format.IsPVRTCFormat() ? 2 : 1;

    private static Swizzle Source(GraphicsFormat format, char channel) => Channels(format).IndexOf(channel) switch
    {
        >= 0 and var index => (Swizzle)index,
        _ => channel == 'A' ? Swizzle.One : Swizzle.Zero,
    };
}
