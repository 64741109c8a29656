using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Snoutkin.Engine;

/// <summary>The only class that knows the graphics library. It draws textured quads; places are device pixels of the picture area.</summary>
public sealed unsafe class Screen : IDisposable
{
    /// <summary>The most quads that one call of <see cref="Quads"/> gives.</summary>
    internal const int QuadsAtOnce = 2048;

    private static readonly SDL_BlendMode MaskMode = SDL_ComposeCustomBlendMode( // what is there, times the opacity of what comes
        SDL_BlendFactor.SDL_BLENDFACTOR_ZERO, SDL_BlendFactor.SDL_BLENDFACTOR_SRC_ALPHA, SDL_BlendOperation.SDL_BLENDOPERATION_ADD,
        SDL_BlendFactor.SDL_BLENDFACTOR_ZERO, SDL_BlendFactor.SDL_BLENDFACTOR_SRC_ALPHA, SDL_BlendOperation.SDL_BLENDOPERATION_ADD);

    private readonly SDL_Renderer* _renderer;
    private readonly bool _isUnseen;
    private readonly int[] _indices = new int[6 * QuadsAtOnce];
    private readonly Corner[] _corners = new Corner[4 * QuadsAtOnce];
    private readonly Stack<nint> _freeLayers = [];
    private readonly Stack<nint> _layers = [];
    private Corner[] _margins = [];
    private nint _texture;
    private int _count, _presented;
    private PixelBox _clip;

    internal Screen(SDL_Window* window)
    {
        _renderer = SDL_CreateRenderer(window, (Utf8String)null);
        if (_renderer == null)
            throw new InvalidOperationException($"no way to draw: {SDL_GetError()}");
        RendererName = SDL_GetRendererName(_renderer) ?? "";
        IsSoftware = RendererName == "software";
        _isUnseen = SDL_GetCurrentVideoDriver() == "offscreen";
        ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
        for (int i = 0; i < _indices.Length; i++)
            _indices[i] = i / 6 * 4 + quad[i % 6];
        FitArea();
    }

    public string RendererName { get; }

    /// <summary>Drawn by the processor: no masks of any shape, rougher edges.</summary>
    public bool IsSoftware { get; }

    /// <summary>The picture's place in the window.</summary>
    public PixelBox Area { get; private set; }

    /// <summary>Device pixels for one canvas unit.</summary>
    public float Scale { get; private set; }

    /// <summary>Grows when the graphics memory was lost: whoever keeps textures makes them anew.</summary>
    internal int Generation { get; private set; }

    /// <summary>Textures are made, but nothing is painted with them.</summary>
    internal bool IsBlind { get; set; }

    /// <summary>Draw calls of the picture in the making, for measurements.</summary>
    public int DrawCalls { get; private set; }

    /// <summary>Bytes of textures that the picture in the making has handed over, for measurements.</summary>
    public int Uploaded { get; private set; }

    /// <summary>The window has another size.</summary>
    internal void FitArea()
    {
        int w, h;
        SDL_GetRenderOutputSize(_renderer, &w, &h);
        Scale = Math.Max(.05f, Math.Min(w / Stage.CanvasWidth, h / Stage.CanvasHeight));
        int width = Math.Min(w, (int)MathF.Round(Stage.CanvasWidth * Scale)), height = Math.Min(h, (int)MathF.Round(Stage.CanvasHeight * Scale));
        Area = new PixelBox((w - width) / 2, (h - height) / 2, width, height);
        _margins = Margins.Of(new PixelBox(0, 0, w, h), Area, Scale);
        while (_freeLayers.TryPop(out var layer))
            SDL_DestroyTexture((SDL_Texture*)layer);
    }

    internal void ForgetTextures()
    {
        Generation++;
        _freeLayers.Clear();
    }

    internal void Begin()
    {
        (DrawCalls, Uploaded) = (0, 0);
        _count = 0; // the last picture may never have been shown
        SDL_SetRenderViewport(_renderer, null);
        SDL_SetRenderClipRect(_renderer, null);
        SDL_SetRenderDrawColor(_renderer, 9, 12, 34, 255);
        SDL_RenderClear(_renderer);
        PaintMargins();
        SDL_Rect area = new() { x = Area.X, y = Area.Y, w = Area.Width, h = Area.Height };
        SDL_SetRenderViewport(_renderer, &area);
        _clip = default;
        Clip(new PixelBox(0, 0, Area.Width, Area.Height));
    }

    private void PaintMargins()
    {
        fixed (Corner* corners = _margins)
        fixed (int* indices = _indices)
            for (int i = 0; i < _margins.Length; i += _corners.Length)
            {
                int count = Math.Min(_corners.Length, _margins.Length - i);
                SDL_RenderGeometry(_renderer, null, (SDL_Vertex*)(corners + i), count, indices, count / 4 * 6);
            }
    }

    internal void Present()
    {
        Flush();
        if (_isUnseen)
            CatchUp();
        SDL_RenderPresent(_renderer);
    }

    /// <summary>
    /// No display takes an unseen window's pictures, so nothing would hold back a program that makes them faster than they are drawn:
    /// they would pile up in memory. Reading a pixel back waits for them.
    /// </summary>
    private void CatchUp()
    {
        const int atOnce = 8;
        if (++_presented % atOnce != 0)
            return;
        var pixel = new SDL_Rect { w = 1, h = 1 };
        SDL_DestroySurface(SDL_RenderReadPixels(_renderer, &pixel));
    }

    internal nint NewTexture(int width, int height)
    {
        var access = IsSoftware ? SDL_TextureAccess.SDL_TEXTUREACCESS_STREAMING : SDL_TextureAccess.SDL_TEXTUREACCESS_STATIC;
        var texture = SDL_CreateTexture(_renderer, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, access, width, height);
        if (texture == null)
        {
            Log.Error($"[Screen] no texture of {width} x {height}: {SDL_GetError()}");
            return 0;
        }
        // The software renderer knows no multiplied colours for triangles.
        SDL_SetTextureBlendMode(texture, (SDL_BlendMode)(IsSoftware ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_BLEND_PREMULTIPLIED));
        return (nint)texture;
    }

    internal nint NewTexture(SKBitmap pixels)
    {
        nint texture = NewTexture(pixels.Width, pixels.Height);
        if (texture != 0)
            Update(texture, 0, 0, pixels, pixels.Width, pixels.Height);
        return texture;
    }

    /// <summary>Copies the upper left part of a bitmap into a texture.</summary>
    internal void Update(nint texture, int x, int y, SKBitmap pixels, int width, int height)
    {
        if (texture == _texture)
            Flush();
        Uploaded += width * height * 4;
        SDL_Rect to = new() { x = x, y = y, w = width, h = height };
        if (!IsSoftware)
        {
            SDL_UpdateTexture((SDL_Texture*)texture, &to, pixels.GetPixels(), pixels.RowBytes);
            return;
        }
        using var straight = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var source = pixels.PeekPixels();
        source.ReadPixels(straight.Info, straight.GetPixels(), straight.RowBytes, 0, 0);
        SDL_UpdateTexture((SDL_Texture*)texture, &to, straight.GetPixels(), straight.RowBytes);
    }

    internal void Free(nint texture)
    {
        if (texture == _texture)
            Flush();
        SDL_DestroyTexture((SDL_Texture*)texture);
    }

    /// <summary>Room for quads of one texture, four corners each, in turn around the quad. They are drawn in the order of these calls.</summary>
    internal Span<Corner> Quads(nint texture, int quads)
    {
        if (texture != _texture || _count + quads * 4 > _corners.Length)
        {
            Flush();
            _texture = texture;
        }
        var room = _corners.AsSpan(_count, quads * 4);
        _count += quads * 4;
        return room;
    }

    private void Flush()
    {
        if (_count == 0)
            return;
        DrawCalls++;
        fixed (Corner* corners = _corners)
        fixed (int* indices = _indices)
            if (!IsBlind)
                SDL_RenderGeometry(_renderer, (SDL_Texture*)_texture, (SDL_Vertex*)corners, _count, indices, _count / 4 * 6);
        _count = 0;
    }

    internal void Clip(PixelBox box)
    {
        if (box == _clip)
            return;
        Flush();
        _clip = box;
        ApplyClip();
    }

    private void ApplyClip()
    {
        // After a change of the target the library would take an equal rectangle for the same, and measure it from the wrong side.
        SDL_SetRenderClipRect(_renderer, null);
        SDL_Rect rect = new() { x = _clip.X, y = _clip.Y, w = _clip.Width, h = _clip.Height };
        SDL_SetRenderClipRect(_renderer, &rect);
    }

    /// <summary>From here on everything is drawn onto an empty layer of its own.</summary>
    internal void BeginLayer()
    {
        Flush();
        if (!_freeLayers.TryPop(out var layer))
        {
            layer = (nint)SDL_CreateTexture(_renderer, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, SDL_TextureAccess.SDL_TEXTUREACCESS_TARGET, Area.Width, Area.Height);
            if (layer == 0)
                Log.Error($"[Screen] no layer: {SDL_GetError()}");
        }
        _layers.Push(layer);
        SDL_SetRenderTarget(_renderer, (SDL_Texture*)layer);
        SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 0);
        SDL_RenderClear(_renderer);
        ApplyClip();
    }

    /// <summary>The top layer was a mask: the one below it stays only where the mask is opaque.</summary>
    internal void EndMaskLayer() => EndLayer(MaskMode, 1);

    /// <summary>Lays the top layer onto what lies below, inside the present clip.</summary>
    internal void EndLayer(float alpha = 1) => EndLayer((SDL_BlendMode)SDL_BLENDMODE_BLEND_PREMULTIPLIED, alpha);

    private void EndLayer(SDL_BlendMode mode, float alpha)
    {
        Flush();
        var layer = (SDL_Texture*)_layers.Pop();
        SDL_SetRenderTarget(_renderer, _layers.TryPeek(out var below) ? (SDL_Texture*)below : null);
        ApplyClip();
        if (layer == null)
            return;
        SDL_SetTextureBlendMode(layer, mode);
        SDL_SetTextureColorModFloat(layer, alpha, alpha, alpha);
        SDL_SetTextureAlphaModFloat(layer, alpha);
        SDL_FRect box = new() { x = _clip.X, y = _clip.Y, w = _clip.Width, h = _clip.Height };
        SDL_RenderTexture(_renderer, layer, &box, &box);
        _freeLayers.Push((nint)layer);
    }

    /// <summary>The picture as it stands, between drawing and showing it.</summary>
    internal SKBitmap Capture()
    {
        Flush();
        SDL_Surface* raw = SDL_RenderReadPixels(_renderer, null);
        SDL_Surface* rgba = SDL_ConvertSurface(raw, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
        SDL_DestroySurface(raw);
        if (rgba == null)
            throw new InvalidOperationException($"the picture cannot be read back: {SDL_GetError()}");
        var info = new SKImageInfo(rgba->w, rgba->h, SKColorType.Rgba8888, SKAlphaType.Opaque);
        var picture = new SKBitmap(info);
        using (var pixels = new SKPixmap(info, rgba->pixels, rgba->pitch))
            pixels.ReadPixels(info, picture.GetPixels(), picture.RowBytes);
        SDL_DestroySurface(rgba);
        return picture;
    }

    public void Dispose() => SDL_DestroyRenderer(_renderer);
}
