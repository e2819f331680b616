namespace Pexil.Engine;

/// <summary>Layout, numbers and colour space of pixels. The colour space is one bit, so that both forms of a format share all else.</summary>
public enum GraphicsFormat
{
    None,
    A8_UNorm, R8G8B8_UNorm, R8G8B8A8_UNorm, A8R8G8B8_UNorm, B8G8R8A8_UNorm, R8G8B8A8_SNorm, R8G8B8A8_UInt, R8G8B8A8_SInt,
    R5G6B5_UNormPack16, R4G4B4A4_UNormPack16, A4R4G4B4_UNormPack16, R5G5B5A1_UNormPack16, R10G10B10_XRPack32,
    R16G16B16A16_SFloat, R32G32B32A32_SFloat, D24_UNorm_S8_UInt,
    RGBA_DXT5_UNorm, RG_BC5_UNorm, RGBA_BC7_UNorm, RGBA_PVRTC4_UNorm, RGBA_ETC2_UNorm, RG_EAC_UNorm, RGBA_ASTC4x4_UNorm,

    R8G8B8_SRGB = R8G8B8_UNorm | FormatInfo.SRGB,
    R8G8B8A8_SRGB = R8G8B8A8_UNorm | FormatInfo.SRGB,
    A8R8G8B8_SRGB = A8R8G8B8_UNorm | FormatInfo.SRGB,
    B8G8R8A8_SRGB = B8G8R8A8_UNorm | FormatInfo.SRGB,
    RGBA_DXT5_SRGB = RGBA_DXT5_UNorm | FormatInfo.SRGB,
    RGBA_BC7_SRGB = RGBA_BC7_UNorm | FormatInfo.SRGB,
    RGBA_PVRTC4_SRGB = RGBA_PVRTC4_UNorm | FormatInfo.SRGB,
    RGBA_ETC2_SRGB = RGBA_ETC2_UNorm | FormatInfo.SRGB,
    RGBA_ASTC4x4_SRGB = RGBA_ASTC4x4_UNorm | FormatInfo.SRGB,
}

/// <summary>What cameras can draw into.</summary>
public enum RenderTextureFormat { ARGB32, ARGBHalf, ARGBFloat, Depth }

/// <summary>The colour space of a render texture; by default it is linear.</summary>
public enum RenderTextureReadWrite { Default, Linear, SRGB }

public enum PixelNumbers { None, UNorm, SNorm, UInt, SInt, Half, Float, ExtendedRange }

/// <summary>How pixels lie in memory: each channel by itself, all in one word, or whole blocks compressed.</summary>
public enum PixelLayout { Plain, Packed, DXTC, RGTC, BPTC, PVRTC, ETC, EAC, ASTC }

/// <summary>The stored channel that a colour channel reads, or a number if none is stored for it.</summary>
public enum Swizzle { R, G, B, A, Zero, One }

/// <summary>What a format is made of.</summary>
/// <param name="Channels">In the order of memory; D is depth and S the stencil.</param>
/// <param name="BlockSize">Bytes of a pixel, or of a compressed block.</param>
/// <param name="BlockSide">Pixels on each side of a block.</param>
public sealed record FormatInfo(
    GraphicsFormat Format, string Channels, PixelNumbers Numbers, int BlockSize, PixelLayout Layout = PixelLayout.Plain, int BlockSide = 1,
    TextureFormat? Texture = null, RenderTextureFormat? Target = null)
{
    internal const int SRGB = 0x100;

    private static readonly FormatInfo[] Rows =
    [
        new(GraphicsFormat.None, "", PixelNumbers.None, 0),
        new(GraphicsFormat.A8_UNorm, "A", PixelNumbers.UNorm, 1, Texture: TextureFormat.Alpha8),
        new(GraphicsFormat.R8G8B8_UNorm, "RGB", PixelNumbers.UNorm, 3, Texture: TextureFormat.RGB24),
        new(GraphicsFormat.R8G8B8A8_UNorm, "RGBA", PixelNumbers.UNorm, 4, Texture: TextureFormat.RGBA32, Target: RenderTextureFormat.ARGB32),
        new(GraphicsFormat.A8R8G8B8_UNorm, "ARGB", PixelNumbers.UNorm, 4, Texture: TextureFormat.ARGB32),
        new(GraphicsFormat.B8G8R8A8_UNorm, "BGRA", PixelNumbers.UNorm, 4, Texture: TextureFormat.BGRA32),
        new(GraphicsFormat.R8G8B8A8_SNorm, "RGBA", PixelNumbers.SNorm, 4),
        new(GraphicsFormat.R8G8B8A8_UInt, "RGBA", PixelNumbers.UInt, 4),
        new(GraphicsFormat.R8G8B8A8_SInt, "RGBA", PixelNumbers.SInt, 4),
        new(GraphicsFormat.R5G6B5_UNormPack16, "RGB", PixelNumbers.UNorm, 2, PixelLayout.Packed, Texture: TextureFormat.RGB565),
        new(GraphicsFormat.R4G4B4A4_UNormPack16, "RGBA", PixelNumbers.UNorm, 2, PixelLayout.Packed, Texture: TextureFormat.RGBA4444),
        new(GraphicsFormat.A4R4G4B4_UNormPack16, "ARGB", PixelNumbers.UNorm, 2, PixelLayout.Packed, Texture: TextureFormat.ARGB4444),
        new(GraphicsFormat.R5G5B5A1_UNormPack16, "RGBA", PixelNumbers.UNorm, 2, PixelLayout.Packed),
        new(GraphicsFormat.R10G10B10_XRPack32, "RGB", PixelNumbers.ExtendedRange, 4, PixelLayout.Packed),
        new(GraphicsFormat.R16G16B16A16_SFloat, "RGBA", PixelNumbers.Half, 8, Texture: TextureFormat.RGBAHalf, Target: RenderTextureFormat.ARGBHalf),
        new(GraphicsFormat.R32G32B32A32_SFloat, "RGBA", PixelNumbers.Float, 16, Texture: TextureFormat.RGBAFloat, Target: RenderTextureFormat.ARGBFloat),
        new(GraphicsFormat.D24_UNorm_S8_UInt, "DS", PixelNumbers.None, 4, Target: RenderTextureFormat.Depth),
        new(GraphicsFormat.RGBA_DXT5_UNorm, "RGBA", PixelNumbers.UNorm, 16, PixelLayout.DXTC, 4, TextureFormat.DXT5),
        new(GraphicsFormat.RG_BC5_UNorm, "RG", PixelNumbers.UNorm, 16, PixelLayout.RGTC, 4),
        new(GraphicsFormat.RGBA_BC7_UNorm, "RGBA", PixelNumbers.UNorm, 16, PixelLayout.BPTC, 4),
        new(GraphicsFormat.RGBA_PVRTC4_UNorm, "RGBA", PixelNumbers.UNorm, 8, PixelLayout.PVRTC, 4, TextureFormat.PVRTC4),
        new(GraphicsFormat.RGBA_ETC2_UNorm, "RGBA", PixelNumbers.UNorm, 16, PixelLayout.ETC, 4, TextureFormat.ETC2),
        new(GraphicsFormat.RG_EAC_UNorm, "RG", PixelNumbers.UNorm, 16, PixelLayout.EAC, 4),
        new(GraphicsFormat.RGBA_ASTC4x4_UNorm, "RGBA", PixelNumbers.UNorm, 16, PixelLayout.ASTC, 4, TextureFormat.ASTC4x4),
    ];

    public static IReadOnlyList<FormatInfo> All => Rows;

    /// <summary>Both colour spaces of a format share one.</summary>
    public static FormatInfo Of(GraphicsFormat format) => Rows[(int)format & ~SRGB];

    /// <summary>This format in a colour space, if it exists there.</summary>
    public GraphicsFormat In(bool sRGB) => sRGB && Enum.IsDefined(Format | (GraphicsFormat)SRGB) ? Format | (GraphicsFormat)SRGB : Format;
}
