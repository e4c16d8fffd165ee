/*
 * Keeps the graphics card's objects for drawing into a texture, with smoothed edges if wanted. A
 * frame runs from Begin through the drawing to End; after that Texture holds the picture, and Show
 * can copy it to the window. With several samples the drawing goes into _smooth and End merges it
 * into _frame, whose colour is the texture; with one sample it goes straight into _frame and
 * _smooth stays 0. Resize only notes the change, and the next Begin builds everything anew.
 */
using Silk.NET.OpenGL;

namespace OrrinKRAE.Engine;

/// <summary>A picture that a camera draws into, with alpha and depth. Its size may change at any time.</summary>
public sealed unsafe class RenderTarget(int width, int height) : IDisposable
{
    private Gpu? _gpu;
    private uint _frame;
    private uint _smooth;
    private uint _color;
    private uint _depth;
    private uint _samplesColor;
    private bool _stale = true;

    public int Width { get; private set; } = width;

    public int Height { get; private set; } = height;

    /// <summary>How many samples smooth the edges, from the next change of size on; a software renderer takes one.</summary>
    public int Samples { get; set; } = 1;

    /// <summary>What was drawn; none before the first time.</summary>
    public Texture? Texture { get; private set; }

    public void Resize(int width, int height)
    {
        // Adds to the mark rather than setting it, so that a second call with the same size can't
        // wipe out a change that Begin has not seen yet.
        _stale |= width != Width || height != Height;
        (Width, Height) = (width, height);
    }

    internal void Begin(Gpu gpu)
    {
        // Objects belong to one graphics card's context, so another Gpu needs new ones even at the
        // same size.
        if (_stale || _gpu != gpu)
            Create(gpu);
        gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, _smooth != 0 ? _smooth : _frame);
        gpu.Gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    internal void End(Gpu gpu)
    {
        if (_smooth == 0)
            return;
        gpu.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _smooth);
        gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _frame);
        // Copying from many samples to one merges them, which requires equal rectangles. Only
        // colour is copied; the depth stays behind.
        gpu.Gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Nearest);
    }

    /// <summary>Puts the picture into the window, which is as large.</summary>
    internal void Show(Gpu gpu)
    {
        // Reads _frame, so with several samples End must come first, or the window gets an older
        // picture.
        gpu.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _frame);
        gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        gpu.Gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Nearest);
        gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    public void Dispose()
    {
        // Copied to locals, so that the action deletes these objects even if it runs after Create
        // has filled the fields anew. Names that are 0 are ignored by OpenGL. A second call finds
        // no _gpu and frees nothing.
        var (frame, smooth, color, depth, samplesColor) = (_frame, _smooth, _color, _depth, _samplesColor);
        _gpu?.Free(gl =>
        {
            gl.DeleteFramebuffer(frame);
            gl.DeleteFramebuffer(smooth);
            gl.DeleteTexture(color);
            gl.DeleteRenderbuffer(depth);
            gl.DeleteRenderbuffer(samplesColor);
        });
        (_smooth, _samplesColor, _gpu, _stale, Texture) = (0, 0, null, true, null);
    }

    private void Create(Gpu gpu)
    {
        Dispose();
        _gpu = gpu;
        _stale = false;
        GL gl = gpu.Gl;
        // OpenGL can't draw into a picture without area, so a window shrunk to 0 x 0 still gets
        // one pixel.
        uint width = (uint)Math.Max(1, Width), height = (uint)Math.Max(1, Height);
        uint samples = gpu.Software ? 1 : (uint)Samples;

        _color = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, _color);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, width, height, 0, PixelFormat.Rgba,
            PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        // Each build makes a new Texture around the new handle, so whoever keeps the old one
        // across a change of size holds a deleted picture.
        Texture = new Texture((int)width, (int)height, _color) { Gpu = gpu };

        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D,
            _color, 0);
        if (samples > 1)
        {
            _smooth = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, _smooth);
            _samplesColor = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _samplesColor);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, InternalFormat.Rgba8, width, height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
                RenderbufferTarget.Renderbuffer, _samplesColor);
        }
        // The depth goes to the framebuffer bound last: _smooth with several samples, otherwise
        // _frame. Its number of samples must equal that of the colour, or the framebuffer is
        // incomplete.
        _depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _depth);
        if (samples > 1)
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, InternalFormat.DepthComponent24,
                width, height);
        else
            gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, width, height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment,
            RenderbufferTarget.Renderbuffer, _depth);
        if (samples < 2 || gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) == GLEnum.FramebufferComplete)
            return;
        // Rough edges are better than no picture.
        Samples = 1;
        // Runs at most once more: with one sample the check above returns. Samples stays 1 for
        // later sizes too, until someone sets it again.
        Create(gpu);
    }
}
