namespace Pexil.Foundation.Tests;

public class FormatTests
{
    [Theory]
    [InlineData(GraphicsFormat.R8G8B8A8_SRGB, false, false, false, 1, 4, 400)]
    [InlineData(GraphicsFormat.RGBA_PVRTC4_UNorm, true, true, true, 8, 16, 72)]
    [InlineData(GraphicsFormat.RGBA_ETC2_SRGB, false, true, false, 4, 16, 144)]
    [InlineData(GraphicsFormat.RGBA_ASTC4x4_UNorm, false, true, false, 4, 16, 144)]
    public void Formats_ask_for_sizes(GraphicsFormat format, bool powerOfTwo, bool withMipmaps, bool square, int width, int bytes, int bytesOfTen)
    {
        Assert.Equal((powerOfTwo, withMipmaps, square), (format.IsPowerOfTwo(false), format.IsPowerOfTwo(true), format.IsSquare()));
        Assert.Equal((width, width, bytes), (format.GetMinWidth(), format.GetMinHeight(), format.GetMinSize()));
        Assert.Equal((bytesOfTen, 2 * bytesOfTen), (format.ComputeMipmapSize(10, 10), format.ComputeMipmapSize(10, 10, 2)));
        Assert.Equal(bytes, format.ComputeMipmapSize(1, 1) / (format.IsPVRTCFormat() ? 2 : 1));
    }

    [Fact]
    public void The_table_is_in_order_and_every_question_has_a_yes()
    {
        Assert.All(FormatInfo.All, row => Assert.Same(row, FormatInfo.Of(row.Format)));
        var formats = Enum.GetValues<GraphicsFormat>();
        var questions = typeof(GraphicsFormatExtensions).GetMethods()
            .Where(m => m.ReturnType == typeof(bool) && m.GetParameters() is [{ ParameterType: var type }] && type == typeof(GraphicsFormat));
        Assert.All(questions, q =>
        {
            var answers = formats.Select(f => (bool)q.Invoke(null, [f])!).ToArray();
            Assert.True(answers.Contains(true) && answers.Contains(false), q.Name);
        });
    }

    [Fact]
    public void Names_lead_from_one_vocabulary_to_another()
    {
        Assert.Equal(GraphicsFormat.R8G8B8A8_SRGB, TextureFormat.RGBA32.ToGraphicsFormat(sRGB: true));
        Assert.Equal(GraphicsFormat.A8_UNorm, TextureFormat.Alpha8.ToGraphicsFormat(sRGB: true));
        Assert.Equal(GraphicsFormat.RGBA_DXT5_UNorm, TextureFormat.DXT5Crunched.ToGraphicsFormat(sRGB: false));
        Assert.Equal(RenderTextureFormat.ARGBHalf, TextureFormat.RGBAHalf.ToRenderTextureFormat());
        Assert.Equal(TextureFormat.RGBA32, RenderTextureFormat.ARGB32.ToTextureFormat());
        Assert.Equal(GraphicsFormat.R8G8B8A8_SRGB, RenderTextureFormat.ARGB32.ToGraphicsFormat(RenderTextureReadWrite.SRGB));
        Assert.All(Enum.GetValues<TextureFormat>().Where(f => !f.IsCrunchFormat()), f => Assert.Equal(f, f.ToGraphicsFormat(true).ToTextureFormat()));

        Assert.Equal(GraphicsFormat.R8G8B8A8_SRGB, GraphicsFormat.R8G8B8_SRGB.ConvertToAlphaFormat());
        Assert.Equal((GraphicsFormat.None, GraphicsFormat.RGBA_BC7_SRGB), (GraphicsFormat.None.GetSRGBFormat(), GraphicsFormat.RGBA_BC7_UNorm.GetSRGBFormat()));
        Assert.Equal((3, 1, 4), (GraphicsFormat.B8G8R8A8_SRGB.GetColorComponentCount(), GraphicsFormat.B8G8R8A8_SRGB.GetAlphaComponentCount(), GraphicsFormat.B8G8R8A8_SRGB.GetComponentCount()));
        Assert.Equal((Swizzle.B, Swizzle.A), (GraphicsFormat.B8G8R8A8_SRGB.GetSwizzleR(), GraphicsFormat.B8G8R8A8_SRGB.GetSwizzleA()));
        Assert.Equal((Swizzle.Zero, Swizzle.One), (GraphicsFormat.A8_UNorm.GetSwizzleR(), GraphicsFormat.R8G8B8_UNorm.GetSwizzleA()));
    }
}
