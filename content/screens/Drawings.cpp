#include "content/screens/Drawings.h"

#include <librsvg/rsvg.h>
#include <pugixml.hpp>

namespace content {

using namespace engine;

namespace {

struct Drawn {
    int width;
    int height;
    Bytes pixels;  // red, green and blue times alpha, and alpha
};

Drawn Draw(std::string_view svg, std::string_view name) {
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, void (*)(gpointer)> handle(
        rsvg_handle_new_from_data(AsBytes(svg).data(), svg.size(), &error), g_object_unref);
    if (!handle) throw InputError("", name, ": ", error->message);
    RsvgRectangle area{};
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &area.width, &area.height))
        throw InputError("", name, ": a drawing needs a width and a height");

    Drawn drawn{int(area.width), int(area.height)};
    drawn.pixels.resize(size_t(drawn.width) * drawn.height * 4);
    cairo_surface_t* surface = cairo_image_surface_create_for_data(drawn.pixels.data(), CAIRO_FORMAT_ARGB32,
                                                                   drawn.width, drawn.height, drawn.width * 4);
    cairo_t* pen = cairo_create(surface);
    const bool done = rsvg_handle_render_document(handle.get(), pen, &area, &error);
    cairo_destroy(pen);
    cairo_surface_destroy(surface);
    if (!done) throw InputError("", name, ": ", error->message);
    for (size_t at = 0; at < drawn.pixels.size(); at += 4) std::swap(drawn.pixels[at], drawn.pixels[at + 2]);
    return drawn;
}

// Clear pixels take the colour of the last one that was not, so that filtering gives no dark fringe.
ImageData WithStraightAlpha(int width, int height, const Bytes& pixels) {
    ImageData image(width, height);
    image.bytes = pixels;
    for (size_t at = 0; at < pixels.size(); at += 4) {
        const int alpha = pixels[at + 3];
        for (size_t channel = at; channel < at + 3; ++channel)
            image.bytes[channel] = alpha > 0 ? uint8_t(pixels[channel] * 255 / alpha)
                                   : at > 0  ? image.bytes[channel - 4]
                                             : 0;
    }
    return image;
}

}  // namespace

ImageData DrawSvg(std::string_view svg, std::string_view name) {
    const Drawn drawn = Draw(svg, name);
    return WithStraightAlpha(drawn.width, drawn.height, drawn.pixels);
}

IconSet DrawIcons(std::string_view svg, std::string_view name, int side) {
    pugi::xml_document document;
    if (const auto result = document.load_buffer(svg.data(), svg.size()); !result)
        throw InputError("", name, ": ", result.description());

    IconSet set;
    for (const pugi::xml_node symbol : document.document_element().children("symbol")) {
        std::ostringstream shapes;
        for (const pugi::xml_node shape : symbol.children()) shape.print(shapes);
        const std::string alone =
            Concat(R"(<svg xmlns="http://www.w3.org/2000/svg" color="#fff" width=")", side, R"(" height=")", side,
                   R"(" viewBox=")", symbol.attribute("viewBox").value(), R"(">)", shapes.str(), "</svg>");
        const bool takesTextColor = alone.find("currentColor") != alone.npos;
        set.icons.push_back({symbol.attribute("id").value(), side, takesTextColor, Draw(alone, name).pixels});
    }
    return set;
}

ImageData PictureOf(const IconPicture& icon) { return WithStraightAlpha(icon.side, icon.side, icon.pixels); }

}  // namespace content
