// A bare WebKit window, told what to do from stdin, a command a line; each is answered by a line that begins with "=".
//   go ADDRESS | js BODY-OF-AN-ASYNC-FUNCTION | touch begin|move|end FINGER X Y | picture FILE
// Finger 0 is told as a mouse, too, which gives the page its pointer events. What is dragged with it would be held
// twice: drag with another one.
// webkit FOLDER [WIDTH HEIGHT]: the folder keeps what the page stores. WebKit is all that iPhones and iPads have.
// capacitor://localhost is the folder $SITE, as in an iPhone's app.
#include <stdlib.h>
#include <string.h>
#include <webkit2/webkit2.h>

static WebKitWebView* view;
static GtkWidget* window;

static void answer(const char* text) {
    g_print("= %s\n", text);
    fflush(stdout);
}

static void ran(GObject* source, GAsyncResult* result, gpointer unused) {
    GError* error = NULL;
    JSCValue* value = webkit_web_view_call_async_javascript_function_finish(view, result, &error);
    char* text = error ? g_strdup_printf("error %s", error->message) : jsc_value_to_string(value);
    answer(g_strdelimit(text, "\n", ' '));
    g_free(text);
}

static void touch(const char* type, int finger, double x, double y) {
    GdkEvent* event = gdk_event_new(!strcmp(type, "begin")  ? GDK_TOUCH_BEGIN
                                    : !strcmp(type, "move") ? GDK_TOUCH_UPDATE
                                                            : GDK_TOUCH_END);
    event->touch.window = g_object_ref(gtk_widget_get_window(GTK_WIDGET(view)));
    event->touch.time = (guint32)(g_get_monotonic_time() / 1000);
    event->touch.x = event->touch.x_root = x;
    event->touch.y = event->touch.y_root = y;
    event->touch.sequence = GUINT_TO_POINTER(finger + 1);
    event->touch.emulating_pointer = finger == 0;
    gdk_event_set_device(event, gdk_seat_get_pointer(gdk_display_get_default_seat(gdk_display_get_default())));
    gtk_main_do_event(event);
    event->touch.sequence = NULL;  // not gdk's to free
    gdk_event_free(event);
}

static void save_picture(const char* file) {
    GdkWindow* shown = gtk_widget_get_window(window);
    GdkPixbuf* picture =
        gdk_pixbuf_get_from_window(shown, 0, 0, gdk_window_get_width(shown), gdk_window_get_height(shown));
    gdk_pixbuf_save(picture, file, "png", NULL, NULL);
    g_object_unref(picture);
}

static gboolean command(GIOChannel* in, GIOCondition condition, gpointer unused) {
    char *line = NULL, type[8];
    gsize end;
    int finger;
    double x, y;
    if (g_io_channel_read_line(in, &line, NULL, &end, NULL) != G_IO_STATUS_NORMAL) return gtk_main_quit(), FALSE;
    line[end] = 0;
    if (g_str_has_prefix(line, "js ")) {
        webkit_web_view_call_async_javascript_function(view, line + 3, -1, NULL, NULL, NULL, NULL, ran, NULL);
    } else {
        if (g_str_has_prefix(line, "go ")) webkit_web_view_load_uri(view, line + 3);
        if (sscanf(line, "touch %7s %d %lf %lf", type, &finger, &x, &y) == 4) touch(type, finger, x, y);
        if (g_str_has_prefix(line, "picture ")) save_picture(line + 8);
        answer("done");
    }
    g_free(line);
    return TRUE;
}

static void ended(WebKitWebView* page, WebKitWebProcessTerminationReason reason, gpointer unused) {
    g_printerr("CONSOLE ERROR the page's process has ended: %d\n", reason);
}

static void serve_app(WebKitURISchemeRequest* request, gpointer unused) {
    const char* path = webkit_uri_scheme_request_get_path(request);
    char *file = g_strconcat(getenv("SITE"), path[1] ? path : "/index.html", NULL), *bytes;
    gsize length;
    GError* error = NULL;
    if (g_file_get_contents(file, &bytes, &length, &error)) {
        const char* type = g_str_has_suffix(file, ".html") ? "text/html" : "application/octet-stream";
        GInputStream* content = g_memory_input_stream_new_from_data(bytes, length, g_free);
        webkit_uri_scheme_request_finish(request, content, length, type);
    } else {
        webkit_uri_scheme_request_finish_error(request, error);
    }
    g_free(file);
}

int main(int count, char** words) {
    gtk_init(&count, &words);
    WebKitWebsiteDataManager* kept = webkit_website_data_manager_new(
        "base-data-directory", words[1], "base-cache-directory", g_strconcat(words[1], "/cache", NULL), NULL);
    view = g_object_new(WEBKIT_TYPE_WEB_VIEW, "web-context",
                        webkit_web_context_new_with_website_data_manager(kept), NULL);
    webkit_web_context_register_uri_scheme(webkit_web_view_get_context(view), "capacitor", serve_app, NULL, NULL);
    webkit_settings_set_enable_write_console_messages_to_stdout(webkit_web_view_get_settings(view), TRUE);
    g_signal_connect(view, "web-process-terminated", G_CALLBACK(ended), NULL);
    window = gtk_window_new(GTK_WINDOW_TOPLEVEL);
    gtk_window_set_decorated(GTK_WINDOW(window), FALSE);
    gtk_container_add(GTK_CONTAINER(window), GTK_WIDGET(view));
    gtk_window_resize(GTK_WINDOW(window), count > 2 ? atoi(words[2]) : 360, count > 3 ? atoi(words[3]) : 780);
    gtk_window_move(GTK_WINDOW(window), 0, 0);
    gtk_widget_show_all(window);
    g_io_add_watch(g_io_channel_unix_new(0), G_IO_IN | G_IO_HUP, command, NULL);
    answer("ready");
    gtk_main();
    return 0;
}
